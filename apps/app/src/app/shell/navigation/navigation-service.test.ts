import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Title } from '@angular/platform-browser';
import { Router, type Routes, TitleStrategy, provideRouter } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { accessRestrictionsGuard } from '#app/session/access-restrictions-guard.ts';
import { authFeature } from '#app/session/auth-store.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { MODULE_ROUTES } from './module-routes.ts';
import { NavigationService } from './navigation-service.ts';
import { PageTitleStrategy } from '#app/shell/page-title/page-title-strategy.ts';

const { HALL_PASS_MANAGE, POINTS_MANAGE, PBIS_CREATE } = Permission;

@Component({ template: '' })
class PageComponent {}

const page = (path: string, title: string, needed?: Permission, data = {}): Routes[number] => ({
  path,
  title,
  component: PageComponent,
  canActivate: [accessRestrictionsGuard],
  data: {
    navigationVisibility: true,
    ...(needed && { accessRestrictions: { permissions: { only: [needed] } } }),
    ...data,
  },
});

const routes: Routes = [
  {
    path: '',
    children: [
      {
        path: 'events',
        title: 'Events',
        data: { icon: 'sl-events-menu' },
        component: PageComponent,
      },
      {
        path: 'hall-pass',
        title: 'Hall Pass',
        data: { icon: 'sl-hallpass-menu' },
        children: [
          page('', 'Dashboard', POINTS_MANAGE, { enableAutoRedirect: true }),
          page('secret', 'Secret', POINTS_MANAGE),
          page('reports', 'Reports', HALL_PASS_MANAGE),
          {
            ...page('lists', 'Lists', undefined, { isBeta: true }),
            children: [page('mine', 'My lists'), page('all', 'All lists', PBIS_CREATE)],
          },
          { ...page('new', 'New'), data: {} },
        ],
      },
      {
        path: 'points',
        children: [
          page('', 'Teams'),
          page('rewards', 'Rewards', POINTS_MANAGE, { enableAutoRedirect: true }),
        ],
      },
      {
        path: 'pbis',
        children: [
          page('new/list', 'New', PBIS_CREATE, { enableAutoRedirect: true }),
          page('list', 'List'),
        ],
      },
      { path: 'access-denied', component: PageComponent },
      { path: '', pathMatch: 'full', redirectTo: 'hall-pass/secret' },
      { path: 'start', title: 'Start', component: PageComponent },
      {
        path: 'view-id',
        outlet: 'o',
        title: 'View ID',
        data: { icon: 'sl-id-menu' },
        children: [],
      },
    ],
  },
];

function signIn(role: SorlaRoleType) {
  const person = { personHash: 'clara', displayName: 'Clara Whitlock' };
  const auth = { authTokenPayload: { person, perms: [HALL_PASS_MANAGE], role } };
  TestBed.configureTestingModule({
    providers: [
      provideRouter(routes),
      { provide: TitleStrategy, useExisting: PageTitleStrategy },
      { provide: ENVIRONMENT_CONFIG, useValue: {} },
      provideStore(
        { auth: authFeature.reducer, sorlaStore: sorlaFeature.reducer },
        { initialState: { auth } as never },
      ),
    ],
  });
  TestBed.inject(MODULE_ROUTES).set(routes[0]!.children!);
  return { router: TestBed.inject(Router), navigation: TestBed.inject(NavigationService) };
}

it.each([
  [SorlaRoleType.TEACHER, ['View ID', 'Hall Pass', 'Events']],
  [SorlaRoleType.STUDENT, ['View ID', 'Events', 'Hall Pass']],
])('sorts the modules for a %s', (role, titles) => {
  const { navigation } = signIn(role);
  expect(navigation.primaryNavigationRoutes().map(({ title }) => title)).toEqual(titles);
});

it('leads from a refused page to the first open one beside it, and lists the open ones', async () => {
  const { navigation, router } = signIn(SorlaRoleType.TEACHER);
  await router.navigateByUrl('/hall-pass');
  expect(router.url).toBe('/hall-pass/reports');
  expect(TestBed.inject(Title).getTitle()).toBe('Hall Pass · Reports – Sorla');
  expect(navigation.primaryTitle()).toBe('Hall Pass');

  const pages = navigation.secondaryNavigationRoutes();
  expect(pages).toMatchObject([
    { path: 'hall-pass/reports', title: 'Reports' },
    { title: 'Lists', isBeta: true, children: [{ path: 'hall-pass/lists/mine' }] },
  ]);
  expect(pages.map(one => navigation.isRouteActive(one))).toEqual([true, false]);
});

it.each([
  ['/points/rewards', '/points'],
  ['/pbis/new/list', '/pbis/list'],
])('does not open the refused %s, whatever the path of its sibling', async (url, expected) => {
  const { router } = signIn(SorlaRoleType.TEACHER);
  await router.navigateByUrl(url);
  expect(router.url).toBe(expected);
});

it('ends where even the start is refused', async () => {
  const { router } = signIn(SorlaRoleType.TEACHER);
  await router.navigateByUrl('/hall-pass/secret');
  expect(router.url).toBe('/access-denied');
});

it('names a page outside the modules by its own title', async () => {
  const { navigation, router } = signIn(SorlaRoleType.TEACHER);
  await router.navigateByUrl('/start');
  expect(navigation.primaryTitle()).toBe('Start');
  expect(navigation.secondaryNavigationRoutes()).toEqual([]);
  expect(TestBed.inject(Title).getTitle()).toBe('Start – Sorla');
});
