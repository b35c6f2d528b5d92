/*
 * Runs SorlaSwitcherService against the local platform and checks that the client, the backend and
 * the role agree after a success, a refusal, a lost answer, a stuck save or overlapping changes.
 * Each test begins with setUp, which signs one person in and returns hooks that can delay or break
 * single calls. TabSession.restart is mocked, so that a test can count restarts without carrying
 * them out.
 */
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it, onTestFinished, vi } from 'vitest';
import { directoryCalls } from '#local-platform/sorla-manager/directory-calls.ts';
import { memberOf } from '#local-platform/region.ts';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { OutgoingCalls } from '#app/core/tabs/outgoing-calls.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { SorlaSwitcherService } from './sorla-switcher-service.ts';

const HIGH_SCHOOL = 'fairhollow-high-school';
const CONFERENCE = 'fairhollow-teaching-days';

async function setUp() {
  const beforeSettings = vi.fn<() => Promise<unknown> | undefined>();
  const beforeOpening = vi.fn<() => undefined>();
  const afterOpening = vi.fn<() => undefined>();
  // An error thrown before next keeps the request from the backend. One thrown after it means that
  // the backend has carried the call out and only the answer is lost.
  const disturb: Interceptor = next => async request => {
    // Awaited, so a pending promise from the mock holds the settings back. The two hooks around
    // openSorla are synchronous and can only throw.
    if (request.method.name === 'GetSorlaSettings') await beforeSettings();
    if (request.method.name === 'openSorla') beforeOpening();
    const response = await next(request);
    if (request.method.name === 'openSorla') afterOpening();
    return response;
  };
  const { regions } = await testSession([peopleManager, sorlaManager, directoryCalls], [disturb]);
  await TestBed.inject(AuthService).login('mira.solberg@mapleridge.example', 'maple');
  return {
    afterOpening,
    beforeOpening,
    beforeSettings,
    restart: vi.spyOn(TestBed.inject(TabSession), 'restart').mockResolvedValue(),
    switcher: TestBed.inject(SorlaSwitcherService),
    /** The Sorla in the client, the one at the backend, and the role. */
    current: () => [
      TestBed.inject(SorlaFacade).sorlaInfo()?.hash,
      memberOf(regions[0]!, 'mira-solberg')?.school.hash,
      TestBed.inject(PermissionsService).sorlaRoleType(),
    ],
  };
}

it('changes the Sorla and the role here and at the backend, or nowhere', async () => {
  const { beforeOpening, current, restart, switcher } = await setUp();
  expect(await switcher.openSorla(CONFERENCE)).toBe(true);
  expect(current()).toEqual([CONFERENCE, CONFERENCE, 'ATTENDEE']);

  vi.spyOn(console, 'error').mockReturnValue();
  // Fails once only: HIGH_SCHOOL meets this error, while the unknown Sorla is turned down by the
  // local platform itself. Code.Internal is not one of the two codes that leave the outcome open,
  // so the service counts it as a refusal and does not restart.
  beforeOpening.mockImplementationOnce(() => {
    throw new ConnectError('Out of order', Code.Internal);
  });
  for (const sorla of [HIGH_SCHOOL, 'somebody-elses']) {
    expect(await switcher.openSorla(sorla)).toBe(false);
    expect(current()).toEqual([CONFERENCE, CONFERENCE, 'ATTENDEE']);
  }
  // A refusal must also release the calls that were held back for the change.
  expect(TestBed.inject(OutgoingCalls).areHeldBack()).toBe(false);
  expect(restart).not.toHaveBeenCalled();
  await vi.waitFor(() => {
    expect(document.body.textContent).toContain('Failed to change Sorla');
  });
});

it.each(['is lost', 'is given up by a gateway', 'does not contain the Sorla'])(
  'restarts as soon as there is a connection if the answer %s',
  async what => {
    const { afterOpening, beforeSettings, restart, switcher } = await setUp();
    const calls = TestBed.inject(OutgoingCalls);
    vi.spyOn(console, 'error').mockReturnValue();
    const lose = () => {
      throw what === 'is lost'
        ? new TypeError('The connection was lost')
        : new ConnectError('HTTP 504', Code.Unavailable);
    };
    // In the first two cases the backend has opened the Sorla, but the client does not learn of
    // it. In the third the opening is confirmed and the loading of the settings fails, on each
    // attempt. The mocks are set after the sign-in, which therefore runs undisturbed.
    if (what !== 'does not contain the Sorla') afterOpening.mockImplementationOnce(lose);
    else beforeSettings.mockRejectedValue(new ConnectError('Out of order', Code.Unavailable));
    // The faked timers also move along with real time, so that a timer on which the change may
    // depend still fires.
    vi.useFakeTimers({ toFake: ['setTimeout'], shouldAdvanceTime: true });
    onTestFinished(() => void vi.useRealTimers());

    expect(await switcher.openSorla(HIGH_SCHOOL)).toBe(false);
    // Without a connection a restart could not load anything, so calls stay held back and the
    // restart waits.
    expect([calls.areHeldBack(), restart.mock.calls.length]).toEqual([true, 0]);
    // The fetch stub of testSession rejects other addresses as if offline. An answer to any
    // address makes the connection appear to be back.
    vi.stubGlobal('fetch', () => Promise.resolve(new Response()));
    await vi.advanceTimersByTimeAsync(5000);
    await vi.waitFor(() => expect(restart).toHaveBeenCalledOnce());
  },
);

it('stays in the Sorla if something is still being saved there after a minute', async () => {
  const { current, switcher } = await setUp();
  vi.spyOn(console, 'error').mockReturnValue();
  // This save never settles, so the wait for running saves can end only by its time limit.
  void TestBed.inject(RunningSaves).add(new Promise(() => undefined));
  const before = current();
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  // Not awaited yet, because the change cannot end before the fake minute below has passed.
  const change = switcher.openSorla(CONFERENCE);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([await change, ...current()]).toEqual([false, ...before]);
});

it('lets a second change take the place of a slow one', async () => {
  const { beforeSettings, current, switcher } = await setUp();
  let release!: (value?: unknown) => void;
  // Holds back only the first settings call, so the second change can overtake it.
  beforeSettings.mockReturnValueOnce(new Promise(resolve => (release = resolve)));
  const slow = switcher.openSorla(HIGH_SCHOOL);
  // From here on the backend has already opened HIGH_SCHOOL, and only the loading in the client is
  // pending.
  await vi.waitFor(() => expect(beforeSettings).toHaveBeenCalled());

  expect(await switcher.openSorla(CONFERENCE)).toBe(true);
  release();
  // Either outcome gives false: setCurrentSorla carries the other hash, or a failure finds that a
  // later change has replaced latest.
  expect(await slow).toBe(false);
  // Gives the released answer time to arrive, so that a late overwrite of the current Sorla would
  // show below.
  await new Promise(resolve => setTimeout(resolve, 50));
  expect(current()).toEqual([CONFERENCE, CONFERENCE, 'ATTENDEE']);
});

it('still knows the SIS and the district of a Sorla that it comes back to', async () => {
  const { switcher } = await setUp();
  const { sorlaInfo } = TestBed.inject(SorlaFacade);
  const { hash, districtId, sisSettings, sisType } = sorlaInfo()!;
  // Without this check the comparison at the end could pass with undefined on both sides.
  expect([districtId, sisSettings, sisType]).not.toContain(undefined);

  await switcher.openSorla(CONFERENCE);
  await switcher.openSorla(hash);
  expect(sorlaInfo()).toMatchObject({ hash, districtId, sisSettings, sisType });
});
