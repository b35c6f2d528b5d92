/*
 * Runs `StartupService` against an in-process login manager and checks when it loads the start-up
 * data again, restarts the lists or asks for an update. Tests begin with `start`, which sets up
 * the providers and starts the service, and then `signIn`, whose store actions give it a person
 * and a Sorla. An interceptor notes the name of each call in `calls` before the call can fail, so
 * the expected lengths count attempts, not successes. `outdate` joins these steps for the two
 * tests about the version.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { provideEffects } from '@ngrx/effects';
import { Store, provideState, provideStore } from '@ngrx/store';
import { afterEach, expect, it, vi } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { RemoteConfig } from '#platform/remote-config/remote-config.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { MINUTE } from '#ui/time/inject-now.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { loginManager } from '#local-platform/session/login-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { SorlaActions, sorlaFeature } from '#app/session/sorla-store.ts';
import { authEffects } from '#app/session/auth-effects.ts';
import { authFeature, AuthActions } from '#app/session/auth-store.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { InboxService } from './inbox-service.ts';
import { StartupService } from './startup-service.ts';

// Fake timers and the spies on `Date.now`, `document.hidden` and `Math.random` are global, so they
// would leak into the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function start() {
  const calls: string[] = [];
  let isDown = false;
  const note: Interceptor = next => request => {
    calls.push(request.method.name);
    // Read anew for each call, so a test can cut the connection after a successful sign-in by
    // calling `fail`.
    if (isDown) throw new ConnectError('', Code.Unavailable);
    return next(request);
  };
  const { transport } = testPlatform([loginManager], { interceptors: [note] });
  const monitoring = { capture: vi.fn(), setUser: vi.fn() };
  const modal = { confirm: vi.fn(() => Promise.resolve(false)) };
  // Higher than the app's 7.9.0 only if the parts are compared as numbers: as text, "7.10.0" sorts
  // before "7.9.0".
  const remote = { fetch: () => Promise.resolve({ minimumVersion: '7.10.0' }) };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'home', redirectTo: 'people' },
        { path: '**', children: [] },
      ]),
      provideStore(),
      provideState(authFeature),
      provideState(sorlaFeature),
      provideEffects(authEffects),
      { provide: ENVIRONMENT_CONFIG, useValue: { version: '7.9.0', minimumVersion: '' } },
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: InboxService, useValue: { startup: vi.fn(), syncBadgeCount: vi.fn() } },
      { provide: Monitoring, useValue: monitoring },
      { provide: RemoteConfig, useValue: remote },
      { provide: SystemAlertModalService, useValue: modal },
    ],
  });
  TestBed.inject(StartupService).startup();
  return { calls, modal, monitoring, fail: () => void (isDown = true) };
}

/**
 * Signs in by the store alone. The final tick flushes the effects, so the `onEach` callbacks of
 * the service have run when this returns. Calling it again with the same hash leaves their keys
 * equal, and nothing runs twice.
 */
function signIn(personHash: string, ...perms: Permission[]): void {
  const sorla = { person: { personHash, displayName: '' }, perms, role: 'TEACHER' } as const;
  TestBed.inject(Store).dispatch(AuthActions.updatedAuthToken({ sorla }));
  const payload = { hash: 'maple' };
  TestBed.inject(Store).dispatch(SorlaActions.setSorlaCollection({ payload: [payload] }));
  TestBed.inject(Store).dispatch(SorlaActions.setCurrentSorla({ payload }));
  TestBed.tick();
}

it('starts anew for each person, and keeps nothing of the one before', async () => {
  const { calls, monitoring } = start();
  const lists = TestBed.inject(CacheService).create('lists', () => Promise.resolve('new'));
  signIn('clara');
  signIn('clara');
  // Replaces what the loader would give, so that the last `get` shows whether Clara's value
  // outlived her session.
  lists.set('of Clara');

  TestBed.inject(Store).dispatch(AuthActions.cleared());
  signIn('dele');

  expect(await lists.get()).toBe('new');
  expect(monitoring.setUser.mock.calls).toEqual([['clara'], [undefined], ['dele']]);
  await vi.waitFor(() => expect(calls).toEqual(['OnStartup', 'OnStartup']));
});

it('loads everything again after the page was hidden for more than a minute', async () => {
  const { calls } = start();
  signIn('clara');
  await vi.waitFor(() => expect(calls).toEqual(['OnStartup']));
  const lists = { restart: vi.fn() };
  TestBed.inject(StreamManager).register(lists);
  // Must be read before `Date.now` is mocked, as both mocked times are counted from it.
  const left = Date.now();
  const [hidden, now] = [vi.spyOn(document, 'hidden', 'get'), vi.spyOn(Date, 'now')];
  // An absence of 50 seconds stays below the limit of 60,000 ms and loads nothing; 70 seconds
  // exceed it. Together they must restart the lists exactly once.
  for (const seconds of [50, 70]) {
    hidden.mockReturnValue(true);
    now.mockReturnValue(left);
    document.dispatchEvent(new Event('visibilitychange'));
    hidden.mockReturnValue(false);
    now.mockReturnValue(left + seconds * 1000);
    document.dispatchEvent(new Event('visibilitychange'));
  }
  now.mockRestore();
  await vi.waitFor(() => expect(lists.restart).toHaveBeenCalledExactlyOnceWith({ clear: false }));
});

it('loads the lists once after a connection that came and went', async () => {
  const { calls } = start();
  signIn('clara');
  await vi.waitFor(() => expect(calls).toEqual(['OnStartup']));
  const lists = { restart: vi.fn() };
  TestBed.inject(StreamManager).register(lists);
  // All three events set the flag for outdated lists before an answer can arrive. Each makes a
  // load, which gives 1 + 3 = 4 calls, but the first to succeed clears the flag, and the other two
  // leave the lists alone.
  for (let count = 0; count < 3; count++) window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(calls).toHaveLength(4));
  // A second restart would come only after the answers, so the test gives it time to show up.
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(lists.restart).toHaveBeenCalledOnce();
});

it('does not repeat the attempts of several returns of the connection at once', async () => {
  vi.useFakeTimers();
  const { calls, fail } = start();
  signIn('clara');
  await vi.advanceTimersByTimeAsync(0);
  fail();
  for (let count = 0; count < 3; count++) window.dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(0);
  expect(calls).toHaveLength(4);
  // Only the newest load goes on trying, because the older two no longer hold the last id. Its
  // four retries wait 1, 2, 4 and 8 seconds, 15 in all, well within this minute. If all three went
  // on, there would be 12 more calls instead of 4.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(calls).toHaveLength(4 + 4);
});

// Months count from 0, so 4 is May. With `Math.random` fixed at 0.5, a page that notices midnight
// within the first minute waits half a minute, 30,000 ms. At 7:30, midnight is long past and the
// delay is 0.
it.each([
  ['within a minute after midnight, and not all pages together', new Date(2026, 4, 13), 30_000],
  ['at once if the computer wakes up in the morning', new Date(2026, 4, 13, 7, 30), 0],
])('loads everything again %s', async (_, wakeUp, delay) => {
  vi.useFakeTimers({ now: new Date(2026, 4, 12, 23, 59) });
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const { calls } = start();
  signIn('clara');
  await vi.advanceTimersByTimeAsync(0);
  expect(calls).toHaveLength(1);
  // The timers of a computer that sleeps continue when it wakes up.
  vi.setSystemTime(wakeUp.getTime() - MINUTE);
  // Runs the timer that was waiting for midnight since 23:59, and brings the clock exactly to
  // `wakeUp`.
  await vi.advanceTimersByTimeAsync(MINUTE);
  // The new day reaches the service through `toObservable`, which emits from an effect and
  // therefore needs a tick before the delay can start.
  TestBed.tick();
  if (delay) {
    await vi.advanceTimersByTimeAsync(delay - 1);
    expect(calls).toHaveLength(1);
  }
  // Completes the 30,000 ms after the 29,999 before, or lets a timer of 0 ms fire.
  await vi.advanceTimersByTimeAsync(1);
  expect(calls.slice(1)).toContain('OnStartup');
});

/** Raises the minimum version while somebody is signed in. */
async function outdate(...perms: Permission[]) {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  const { modal } = start();
  signIn('clara', ...perms);
  // Comes after the sign-in on purpose: the key of the version check contains the minimum version,
  // so its arrival makes the service check again for the same person.
  await TestBed.inject(AppConfigService).startup();
  TestBed.tick();
  await vi.advanceTimersByTimeAsync(2000);
  return modal.confirm;
}

it('asks for an update on the way home, and not in the middle of work', async () => {
  const ask = await outdate();
  // Both navigations end at `people`, since `home` redirects there. Only the one that was asked to
  // go home may bring up the question.
  await TestBed.inject(Router).navigateByUrl('/people');
  expect(ask).not.toHaveBeenCalled();
  await TestBed.inject(Router).navigateByUrl('/home');
  expect(ask).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ closeBtn: 'Update later' }),
  );
});

// A kiosk skips the start-up data, but the version check has its own `onEach` and still runs. Here
// no navigation is needed before the question appears.
it('leaves a kiosk no choice but to update', async () => {
  expect(await outdate(Permission.KIOSK_MANAGE)).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ closeBtn: '', disableClose: true }),
  );
});
