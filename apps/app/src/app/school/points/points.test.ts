import { ApplicationRef, EnvironmentInjector, Injector, createComponent } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { NEVER, ReplaySubject, firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { leaderboardCalls } from '#local-platform/points/leaderboard-calls.ts';
import { recordPoints } from '#local-platform/points/ledger.ts';
import { pointsCalls } from '#local-platform/points/points-calls.ts';
import { redeemablePoints } from '#local-platform/points/redemptions.ts';
import { rewardCalls } from '#local-platform/points/reward-calls.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { PointsLeaderboardComponent } from './components/points-leaderboard-component.ts';
import { PointsManagerOverlayComponent } from './manage/points-manager-overlay-component.ts';
import { PointsManagerService } from './points-manager-service.ts';
import { RedeemCart } from './redeem/redeem-cart.ts';
import { teamColors } from './team-colors.ts';

const THEO = 'theo-lindqvist';
const PENCIL = 1;

const settle = () => TestBed.inject(ApplicationRef).whenStable();

async function signInAsTeacher(interceptors: Interceptor[] = []) {
  const services = [leaderboardCalls, pointsCalls, rewardCalls, sorlaManager];
  const { regions } = await testSession(services, interceptors);
  await TestBed.inject(AuthService).login('clara.whitlock@mapleridge.example', 'maple');
  const school = regions.flatMap(({ schools }) => schools).find(({ people }) => people.has(THEO))!;
  const balance = () => redeemablePoints(school, THEO);
  const setBalance = (points: number) =>
    recordPoints(school, {
      personHash: THEO,
      type: 'CUSTOM',
      points: points - balance(),
      reason: 'Test',
    });
  return { balance, setBalance };
}

async function openCart(): Promise<RedeemCart> {
  const data = { person: { personHash: THEO, displayName: 'Theo' }, rewardItemIds: [PENCIL] };
  const cart = Injector.create({
    providers: [RedeemCart, { provide: MODAL_OVERLAY_DATA, useValue: data }],
    parent: TestBed.inject(Injector),
  }).get(RedeemCart);
  await settle();
  return cart;
}

it('sells a cart that costs the whole balance, once', async () => {
  const { balance, setBalance } = await signInAsTeacher();
  setBalance(20);
  const cart = await openCart();
  cart.addRewardItem(PENCIL);
  expect(cart.rows()).toMatchObject([{ quantity: 2 }]);

  const results = await Promise.all([cart.checkout(), cart.checkout()]);
  expect(results).toEqual([{ pointsRedeemed: 20, personDisplayName: 'Theo' }, undefined]);
  expect(balance()).toBe(0);
});

it('keeps a refused cart and shows the balance that it was refused for', async () => {
  const { setBalance } = await signInAsTeacher();
  setBalance(10);
  const cart = await openCart();
  setBalance(9);
  await cart.checkout();
  await settle();
  expect([cart.wasRefused(), cart.totalCost(), cart.availablePoints(), cart.canSubmit()]).toEqual([
    true,
    10,
    9,
    false,
  ]);
});

it('allows no checkout without a balance', async () => {
  await signInAsTeacher([
    next => request =>
      request.method.localName === 'getRedeemablePoints'
        ? Promise.reject(new ConnectError('Down', Code.Internal))
        : next(request),
  ]);
  expect((await openCart()).canSubmit()).toBe(false);
});

it('opens the overlay on a pending action, and only once', async () => {
  await signInAsTeacher();
  const environmentInjector = TestBed.inject(EnvironmentInjector);
  const elementInjector = Injector.create({
    providers: [
      { provide: ModalOverlayRef, useValue: null },
      { provide: PeopleSelectorService, useValue: { eventWhen: () => NEVER } },
    ],
  });
  async function open() {
    const overlay = createComponent(PointsManagerOverlayComponent, {
      environmentInjector,
      elementInjector,
    });
    TestBed.inject(ApplicationRef).attachView(overlay.hostView);
    await settle();
    return (overlay.location.nativeElement as HTMLElement).textContent;
  }
  TestBed.inject(PointsManagerService).setTempPointsPeopleState('REMOVE');
  TestBed.inject(PointsManagerService).setTempPointsPeopleType('TEAM');
  expect(await open()).toMatch(/want to remove.*Select a Team/s);
  expect(await open()).toContain('INDIVIDUALS');
});

it("ignores the month's late answer on the year's board, and follows given points", async () => {
  const monthReleased = new ReplaySubject<void>();
  await signInAsTeacher([
    next => async request => {
      const { filter } = request.message as { filter?: { case?: string } };
      if (filter?.case === 'month') await firstValueFrom(monthReleased);
      return next(request);
    },
  ]);
  const points = TestBed.inject(PointsManagerService);
  const { totalPoints } = await points.getUserLeaderboard('year');
  const fixture = TestBed.createComponent(PointsLeaderboardComponent);
  const total = () => (fixture.nativeElement as HTMLElement).querySelector('dd')?.textContent;
  TestBed.tick();
  fixture.debugElement.query(By.css('sl-form-select')).triggerEventHandler('valueChange', 'year');
  await vi.waitFor(() => expect(total()).toBe(totalPoints.toLocaleString('en-US')));

  monthReleased.next();
  await points.addPointsToPeople([THEO], 7, 'Kindness', 'Other');
  await vi.waitFor(() => expect(total()).toBe((totalPoints + 7).toLocaleString('en-US')));
});

it.each([
  ['#003366', 0, '#003366', 'white'],
  ['#fc0', 0, '#ffcc00', 'black'],
  ['', 15, '#78efd9', 'black'],
  ['url(x)', 0, '#85649e', 'white'],
])(
  'paints the team color "%s" at position %i as %s with %s text',
  (color, position, fill, text) => {
    expect(teamColors(color, position)).toEqual({ fill, text });
  },
);
