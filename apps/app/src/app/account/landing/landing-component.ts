/*
 * Provides the surroundings that the sign-in pages share, and decides when the way to the kiosk
 * login is offered. That depends on two signals, the app configuration and the active route, so it
 * follows both without any subscription.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, RouterLink, RouterOutlet, isActive } from '@angular/router';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { SignInHistory } from '#app/session/auth/sign-in-history.ts';
import { LandingMessages } from './landing-messages.ts';
import { LandingRoute } from './landing-route.ts';

const SIGN_IN_PAGE = `/${LandingRoute.ROOT}/${LandingRoute.EMAIL}`;

/** The frame of the sign-in pages: a card in front of a picture of a school. */
@Component({
  selector: 'sl-landing',
  imports: [RouterLink, RouterOutlet, SlIconComponent, SlPressComponent],
  templateUrl: './landing-component.html',
  styleUrl: './landing-component.css',
})
export class LandingComponent {
  private readonly config = inject(AppConfigService);
  /**
   * Both parts must match exactly: the other pages below the same root don't count, and neither
   * does the sign-in page with query parameters in its address.
   */
  private readonly isSignInPage = isActive(SIGN_IN_PAGE, inject(Router), {
    paths: 'exact',
    queryParams: 'exact',
  });

  protected readonly messages = LandingMessages;
  protected readonly kioskPage = `/${LandingRoute.ROOT}/${LandingRoute.KIOSK_LOGIN}`;
  protected readonly showsKiosk = computed(
    () => this.config.getValue('kioskEnabled') && this.isSignInPage(),
  );

  constructor() {
    // Runs once for each instance of this frame, not once for each page shown inside it.
    inject(SignInHistory).enter();
  }
}
