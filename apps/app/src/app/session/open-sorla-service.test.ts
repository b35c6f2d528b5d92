/*
 * Checks when `OpenSorlaService` holds calls back, lets them out or asks the backend again.
 * `setUp` signs a person in, answers the dialog with no, and puts an interceptor before
 * `readUserSorla`, so that a test can delay a request or its answer and count them. A test then
 * opens a Sorla as if on another device and looks at `isShown`, the tab's state or what
 * `OutgoingCalls` permits. Fake timers start after `setUp` and replace only the functions that a
 * test names, so everything else runs in real time.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Interceptor } from '@connectrpc/connect';
import { expect, it, onTestFinished, vi } from 'vitest';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { OutgoingCalls } from '#app/core/tabs/outgoing-calls.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AuthService } from './auth/auth-service.ts';
import { RestoredSession } from './auth/restored-session.ts';
import { OpenSorlaService } from './open-sorla-service.ts';
import { SorlaFacade } from './sorla-facade.ts';
import { testSession } from './testing/test-session.ts';

type Step = 'request' | 'answer';

/** Somebody with two Sorlas, or only with the first one, which the page shows. */
async function setUp(person = 'robin-vale') {
  const late: Partial<Record<Step, Promise<unknown> | undefined>> = {};
  const reached = vi.fn<(step: Step) => void>();
  const delay: Interceptor = next => async request => {
    if (request.method.name !== 'readUserSorla') return next(request);
    // Both are read before the first await, so a call keeps the delays that were set when it
    // began, even if `askLate` resets them meanwhile.
    const { request: beforeRequest, answer: beforeAnswer } = late;
    reached('request');
    await beforeRequest;
    const response = await next(request);
    reached('answer');
    await beforeAnswer;
    return response;
  };
  const { regions } = await testSession([sorlaManager], [delay]);
  await TestBed.inject(AuthService).login(
    `${person.replace('-', '.')}@mapleridge.example`,
    'maple',
  );
  // The answer no means staying, so `offerRestart` ends before it clears the cached settings and
  // restarts the tab.
  vi.spyOn(TestBed.inject(SystemAlertModalService), 'confirm').mockResolvedValue(false);
  const { schools, openSchools } = regions[0]!;
  const service = TestBed.inject(OpenSorlaService);
  return {
    late,
    /** Opens a Sorla on another device. */
    open: (sorla: 'shown' | 'other') =>
      openSchools.set(person, schools[sorla === 'shown' ? 0 : 1]!),
    reached,
    // Adds the person to the second Sorla without opening it. The backend goes on naming the first
    // one until `open` is called.
    join: () => schools[1]!.people.set(person, schools[0]!.people.get(person)!),
    service,
    tab: TestBed.inject(TabSession),
    /** Asks which Sorla is open. The request or its answer is late until `arrive` is called. */
    askLate: async (step: Step) => {
      let arrive!: () => void;
      late[step] = new Promise<void>(resolve => (arrive = resolve));
      const isShown = service.isShown();
      await vi.waitFor(() => expect(reached).toHaveBeenCalledWith(step));
      // Only the call that has just been caught stays late. Later questions pass at once and can
      // overtake it.
      late[step] = undefined;
      // The promise is wrapped in an object, since an async function that returned it bare would
      // wait for the very answer that `arrive` has yet to let through.
      return { isShown, arrive: () => arrive() };
    },
  };
}

it.each([
  ['request', 'shown', 'other'],
  ['request', 'other', 'shown'],
  ['answer', 'shown', 'other'],
  ['answer', 'other', 'shown'],
] as const)(
  'knows which Sorla is open after a late %s and a change from the %s to the %s one',
  async (step, before, now) => {
    const { askLate, open, service, tab } = await setUp();
    open(before);
    const { isShown, arrive } = await askLate(step);
    // A late answer was read before this change, so it is outdated, and the second question
    // already names the new Sorla. With a late request it is the other way round: the second
    // question still gets the former Sorla, and the late one is read after the change below.
    if (step === 'answer') open(now);
    await service.isShown();
    open(now);
    arrive();
    expect(await isShown).toBe(now === 'shown');
    expect(tab.state().isHeld).toBe(now === 'other');
  },
);

it('still holds back the calls if a late answer is older than the session check', async () => {
  const { askLate, open, tab } = await setUp();
  const { isShown, arrive } = await askLate('answer');
  open('other');
  // Plays the session check, which has found the other Sorla while an answer naming the shown one
  // is still under way. That answer must not lift the hold.
  tab.holdCalls(true);
  arrive();
  expect(await isShown).toBe(false);
});

it('still holds back the calls after a change of the logo', async () => {
  const { tab } = await setUp();
  // New data of the shown Sorla is no sign that it is open at the backend again, so the hold must
  // outlast it.
  tab.holdCalls(true);
  await TestBed.inject(SorlaFacade).setSorlaImageUrl('logo.png');
  expect(tab.state().isHeld).toBe(true);
});

it('lets only the first lists wait for an answer that does not come', async () => {
  const { late, service } = await setUp();
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] });
  onTestFinished(() => void vi.useRealTimers());
  late.request = new Promise(() => undefined);
  service.startup();
  // No time passes, but pending promises run, so that `watchAnswers` can set `confirmAnswer`
  // before the first list is read.
  await vi.advanceTimersByTimeAsync(0);
  const calls = TestBed.inject(OutgoingCalls);
  const readList = async () => (await calls.begin(false)).mayShowAnswer();

  const first = vi.fn();
  void readList().then(first);
  // `LONGEST_DELAY` is 5000: at 4999 the list still waits, and one millisecond later the race in
  // `confirmSorla` ends without an answer and sets `isPrompt` to false.
  await vi.advanceTimersByTimeAsync(4999);
  expect(first).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(first).toHaveBeenCalledWith(true);
  // The clock stands still from here on, so this would hang if the second list waited too.
  expect(await readList()).toBe(true);
});

it('remembers that somebody has got another Sorla', async () => {
  const { join, open, service } = await setUp('helen-marchetti');
  service.startup();
  join();
  // The order matters. The first answer sets `hasNamedOther`, and the second lifts the hold, so
  // that the flag and not the hold makes the change below wait.
  for (const sorla of ['other', 'shown'] as const) {
    open(sorla);
    expect(await service.isShown()).toBe(sorla === 'shown');
  }
  open('other');
  // 6000 is beyond both validities, 1000 and 5000, so the change has to ask again.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 6000 });
  onTestFinished(() => void vi.useRealTimers());
  const change = await TestBed.inject(OutgoingCalls).begin(true);
  change.end();
  expect(change.mayGoOut()).toBe(false);
});

it('withdraws its question once the other device has returned', async () => {
  const { open, service } = await setUp();
  const ask = vi.spyOn(TestBed.inject(SystemAlertModalService), 'confirm');
  // Replaces the instant no of `setUp` with a dialog that stays open until the service withdraws
  // it.
  ask.mockImplementation(async ({ closeWhen }) => {
    await closeWhen;
    return false;
  });
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  open('other');
  expect(await service.isShown()).toBe(false);
  open('shown');
  // Fires the interval of `offerRestart` once. Nothing else here would notice the return.
  vi.advanceTimersByTime(5000);
  await ask.mock.results[0]!.value;
  // Only intervals are faked, so a count of zero means that the watch has been cleared.
  await vi.waitFor(() => expect(vi.getTimerCount()).toBe(0));
});

it.each([
  ['several Sorlas: again', 'robin-vale', 1],
  ['a single Sorla: nothing', 'helen-marchetti', 0],
])('two seconds after an answer, a change asks for somebody with %s', async (_, who, questions) => {
  const { reached, service } = await setUp(who);
  service.startup();
  await service.isShown();
  reached.mockClear();
  // 2000 lies between the two validities. With several Sorlas the last answer counts for 1000 and
  // is too old, with a single one it counts for 5000 and still holds.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 2000 });
  onTestFinished(() => void vi.useRealTimers());
  (await TestBed.inject(OutgoingCalls).begin(true)).end();
  expect(reached.mock.calls.filter(([step]) => step === 'request')).toHaveLength(questions);
});

it('saves nothing on a page of the former Sorla from the session check until it is replaced', async () => {
  const { open } = await setUp();
  const auth = TestBed.inject(AuthService);
  const calls = TestBed.inject(OutgoingCalls);
  const router = TestBed.inject(Router);
  let load!: (value: true) => void;
  const isLoaded = new Promise<true>(resolve => (load = resolve));
  // The guard keeps the navigation pending until `load` is called, and so delays the replacement
  // of the page, which waits for it.
  router.resetConfig([{ path: 'slow', canActivate: [() => isLoaded], children: [] }]);
  void router.navigateByUrl('/slow');
  const maySave = async () => {
    const call = await calls.begin(true);
    call.end();
    return call.mayGoOut();
  };
  // Bound before the spy is set, or the mock would call itself.
  const apply = auth.handleAuthResponse.bind(auth);
  const applied = vi.spyOn(auth, 'handleAuthResponse').mockImplementation(async response => {
    // If this fails, the mock's promise rejects, and the test fails where it awaits that result.
    expect(await maySave()).toBe(false);
    return apply(response);
  });

  open('other');
  await TestBed.inject(RestoredSession).verify();
  expect(await applied.mock.results[0]!.value).toMatchObject({ success: true });
  // The new session is applied, but the page is still the one of the former Sorla.
  expect(await maySave()).toBe(false);
  load(true);
  await expect.poll(maySave).toBe(true);
});

it('repeats the session check once the person has returned, however late', async () => {
  const { open, service } = await setUp();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(TestBed.inject(UnsavedChanges), 'wouldLoseAny').mockReturnValue(true);
  const applied = vi.spyOn(TestBed.inject(AuthService), 'handleAuthResponse');
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  open('other');
  await TestBed.inject(RestoredSession).verify();
  // Five minutes are far more than the longest wait of the service, 60 seconds. Unsaved changes
  // must keep the new session from being applied for all that time.
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  expect(applied).not.toHaveBeenCalled();
  open('shown');
  await service.isShown();
  await vi.waitFor(() => expect(applied).toHaveBeenCalled());
});

it('shows no list of another Sorla after a lost connection', async () => {
  const { askLate, late, open, service } = await setUp();
  service.startup();
  const calls = TestBed.inject(OutgoingCalls);
  // `watchAnswers` assigns this property only after the session check has ended. A list read
  // earlier would not wait for any answer.
  await vi.waitFor(() => expect(Object.hasOwn(calls, 'confirmAnswer')).toBe(true));
  const readList = async () => (await calls.begin(false)).mayShowAnswer();
  // The failure ends the question at once, which counts as in time: `isPrompt` stays true, and the
  // next list waits again.
  late.request = Promise.reject(new Error('No connection'));
  expect(await readList()).toBe(true);
  late.request = undefined;

  open('other');
  const { arrive } = await askLate('answer');
  const list = readList();
  // Gives a list that wrongly doesn't wait 50 milliseconds to finish before the answer arrives.
  // One that waits is still pending then.
  await Promise.race([list, new Promise(resolve => setTimeout(resolve, 50))]);
  arrive();
  expect(await list).toBe(false);
});

it('saves again after a return to the Sorla that another tab has left', async () => {
  const { open, service } = await setUp();
  service.startup();
  open('other');
  // Leaves the entry of a tab that has moved to the other Sorla. It must not keep the calls held
  // back once the backend names the shown one again.
  localStorage.setItem('activeSorla', 'fairhollow-high-school');
  expect(await service.isShown()).toBe(false);
  open('shown');
  expect(await service.isShown()).toBe(true);
  const change = await TestBed.inject(OutgoingCalls).begin(true);
  change.end();
  expect(change.mayGoOut()).toBe(true);
});

it('starts without the Sorla of the last visit if it is not the open one', async () => {
  const { kept } = await testSession();
  kept.set('cachedSorla', { hash: 'fairhollow-high-school' });
  const sorla = TestBed.inject(SorlaFacade);
  // The cached Sorla differs from the announced one, so the start must leave it out.
  TestBed.inject(TabSession).announce('sorla', 'maple-ridge-middle-school');
  await sorla.startup();
  expect(sorla.sorlaInfo()).toBeUndefined();
  // Now the same cached entry matches, which shows that the mismatch alone kept it out before.
  TestBed.inject(TabSession).announce('sorla', 'fairhollow-high-school');
  await sorla.startup();
  expect(sorla.sorlaInfo()?.hash).toBe('fairhollow-high-school');
});
