/*
 * Maps the paths below `/landing` to pages that share one surrounding component. The email page is
 * imported directly, and the other pages are loaded when they are first opened. Guards send people
 * back to `/landing` if the address or PIN from an earlier page is missing.
 */
import { inject } from '@angular/core';
import { type CanActivateFn, Router, type Routes } from '@angular/router';
import { LandingComponent } from './landing-component.ts';
import { LandingEmailComponent } from './landing-email-component.ts';
import { LandingMessages } from './landing-messages.ts';
import { LandingRoute } from './landing-route.ts';
import { LandingService } from './landing-service.ts';

/**
 * These three loaders serve two routes each.
 */
const ssoReturn = () => import('./sso-return-component.ts');
const pin = () => import('./landing-pin-component.ts');
const create = () => import('./landing-create-component.ts');

/** Guards pages that need what was entered on an earlier page, which a reload forgets. */
const needs =
  (field: 'email' | 'pin'): CanActivateFn =>
  () =>
    !!inject(LandingService)[field]() || inject(Router).parseUrl('/landing');

/**
 * The router takes the first match, so `**` must stay last; it also turns a bare `/landing` into
 * the email page. `create/:resetToken` has no guard, because people reach it from a mail link
 * without having typed a PIN.
 */
export const LANDING_ROUTES: Routes = [
  {
    path: '',
    component: LandingComponent,
    title: LandingMessages.SIGN_IN,
    children: [
      { path: LandingRoute.EMAIL, pathMatch: 'full', component: LandingEmailComponent },
      { path: LandingRoute.CLEVER, component: LandingEmailComponent },
      {
        path: `${LandingRoute.EMAIL}/${LandingRoute.ROSTERSTREAM_CALLBACK}`,
        loadComponent: ssoReturn,
      },
      { path: LandingRoute.SSO_RETURN, loadComponent: ssoReturn },
      { path: LandingRoute.COUNTRY, loadComponent: () => import('./landing-country-component.ts') },
      { path: LandingRoute.PIN, loadComponent: pin },
      { path: LandingRoute.PIN_RESET, loadComponent: pin },
      { path: LandingRoute.JOINING, loadComponent: () => import('./landing-joining-component.ts') },
      {
        path: LandingRoute.PASSWORD,
        canActivate: [needs('email')],
        // After a reload the address is an empty text, so the guard answers with `/landing` and
        // this import doesn't run.
        loadComponent: () => import('./landing-password-component.ts'),
      },
      { path: LandingRoute.CREATE, canActivate: [needs('pin')], loadComponent: create },
      { path: LandingRoute.CREATE_RESET, loadComponent: create },
      { path: LandingRoute.FORGOT, loadComponent: () => import('./landing-forgot-component.ts') },
      { path: LandingRoute.RESET, loadComponent: () => import('./landing-reset-component.ts') },
      {
        path: LandingRoute.KIOSK_LOGIN,
        loadComponent: () => import('./landing-kiosk-login-component.ts'),
      },
      { path: '**', redirectTo: LandingRoute.EMAIL },
    ],
  },
];
