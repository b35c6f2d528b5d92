/*
 * Exercises AuthService together with AccountService and SsoService against the session that
 * testSession sets up, checking what a sign-in or sign-out leaves in memory, in localStorage and
 * in the kept storage. Many cases are races: an interceptor, a stubbed fetch or a stubbed lock
 * changes the person or the Sorla halfway through verifyIdToken, and the late answer must not win.
 * Such a hook has to be in place before the check starts, while the login before it must finish
 * undisturbed. The rest cover unsaved work, expired sign-ins and accounts made with an invite
 * code.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import type { Interceptor } from '@connectrpc/connect';
import { beforeEach, expect, it, vi } from 'vitest';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { SIGN_IN_AGAIN } from '#ui/source/sign-in-again.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { idCopyKeys } from '#app/session/id-photo/id-copy.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AccountService } from './account-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { NOT_SIGNED_IN } from './auth-result.ts';
import { AuthService } from './auth-service.ts';
import './sign-out-questions.ts';
import { SsoService } from './sso-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';

const MIRA = 'mira.solberg@mapleridge.example';
const CLARA = 'clara.whitlock@mapleridge.example';
const ALEX = 'alex.morgan@mail.example';

const signedIn = () => TestBed.inject(AuthInfoService).authPerson()?.displayName;
/**
 * Without a password, createAccount has nothing to offer to the credentials service after a
 * success.
 */
const join = (code: string, password = '') =>
  TestBed.inject(AccountService).createAccountWithInviteCode(ALEX, code, {
    firstName: 'Alex',
    lastName: 'Morgan',
    password,
  });

/** Stores a draft and a copy of the signed-in person's ID on the device. */
async function storeDraftAndId() {
  // Somebody must be signed in at this point, because the keys are derived from that person's
  // hash.
  const ownId = Object.values(idCopyKeys(TestBed.inject(AuthInfoService).authPersonHash()));
  for (const key of ['draft', ...ownId]) await TestBed.inject(UserStorage).setItem(key, 'kept');
}

/**
 * Writes to localStorage directly, so this tab's AuthService gets no call. The blank person
 * matches neither hash that takeUp accepts, which makes it drop the session it has just stored.
 */
function signOutInAnotherTab(): Promise<void> {
  localStorage.removeItem('local-session');
  localStorage.setItem('activePerson', '');
  return Promise.resolve();
}

// `void` matters: Vitest runs a function returned from beforeEach as a clean-up, and a spy is a
// function.
beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());

// The last column follows afterSignIn, which asks only people with more than one Sorla who are
// neither superadmins nor kiosks.
it.each([
  [CLARA, 'USA', 0],
  ['noah.tremblay@lakeshore.example', 'CAN', 0],
  ['robin.vale@mapleridge.example', 'USA', 0],
  [MIRA, 'USA', 1],
])('signs %s in, in %s, and asks %i times for a Sorla', async (email, country, choices) => {
  const { chooseSorla } = await testSession();
  const auth = TestBed.inject(AuthService);
  // A refusal returns from handleAuthResponse before any token is taken up, so nobody may be
  // signed in afterwards.
  expect(await auth.login(email, 'oak')).toMatchObject({ success: false });
  expect(signedIn()).toBeUndefined();

  expect(await auth.login(email, 'maple')).toMatchObject({ success: true });
  await auth.afterSignIn();
  expect(TestBed.inject(AppCountryService).appCountry()).toBe(country);
  expect(chooseSorla).toHaveBeenCalledTimes(choices);
});

it('signs out everywhere without the ID of the device, and keeps only drafts on it', async () => {
  const calls: string[] = [];
  const listen: Interceptor = next => request => {
    calls.push(request.method.localName);
    return next(request);
  };
  const { identity, kept, push } = await testSession([], [listen]);
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');
  // signOut turns this rejection into an empty device ID. Without that fallback the backend would
  // never be told, and `logout` would be absent from the calls.
  push.getDeviceId.mockRejectedValue(new Error('No plugin'));
  await storeDraftAndId();

  await auth.signOut();
  expect(calls).toContain('logout');
  expect(identity.lastIdToken).toBe('');
  expect(signedIn()).toBeUndefined();
  expect(TestBed.inject(SorlaFacade).allSorlas()).toEqual([]);
  expect([...kept.keys()]).toEqual([expect.stringMatching(/:draft$/)]);
});

it.each([
  ['this tab', (sorla: string) => TestBed.inject(TabSession).announce('sorla', sorla)],
  ['another tab', (sorla: string) => localStorage.setItem('activeSorla', sorla)],
])('keeps the Sorla that %s opens while the session is being verified', async (_, change) => {
  const changeMeanwhile: Interceptor = next => async request => {
    const response = await next(request);
    // The answer already exists here but validate hasn't seen it yet, so it names the Sorla that
    // was open before the change.
    if (request.method.localName === 'validate') change('fairhollow-high-school');
    return response;
  };
  await testSession([], [changeMeanwhile]);
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');

  // The check may reject because the Sorla changed. Only the stored Sorla counts here.
  await auth.verifyIdToken().catch(() => undefined);
  expect(localStorage.getItem('activeSorla')).toBe('fairhollow-high-school');
});

it('believes no session check that ends while this tab is changing the Sorla', async () => {
  await testSession();
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');
  await TestBed.inject(TabSession).announceSorlaChange();
  await expect(auth.verifyIdToken()).rejects.toThrow('The Sorla changed');
});

it('keeps the Sorla to which the person has returned while the session is being verified', async () => {
  const returnMeanwhile: Interceptor = next => async request => {
    if (request.method.localName !== 'validate') return next(request);
    // `regions` is declared further down. That works because this line runs only for a validate
    // call, after testSession has returned.
    const { openSchools, schools } = regions[0]!;
    // Set before the request goes on, so that the backend answers with the school to which the
    // person has returned.
    openSchools.set('mira-solberg', schools[1]!);
    const response = await next(request);
    // A later call has been answered first.
    TestBed.inject(TabSession).holdCalls(false);
    return response;
  };
  const { regions } = await testSession([], [returnMeanwhile]);
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');
  const before = localStorage.getItem('activeSorla');

  await auth.verifyIdToken().catch(() => undefined);
  expect(localStorage.getItem('activeSorla')).toBe(before);
});

it('keeps the person who signs in while the session of the one before is being verified', async () => {
  const replaceMeanwhile: Interceptor = next => async request => {
    const response = await next(request);
    // This login passes through the same interceptor, but its method isn't `validate`, so it
    // doesn't start another one. Mira's answer then meets Clara's hash, and validate gives
    // undefined.
    if (request.method.localName === 'validate') await auth.login(CLARA, 'maple');
    return response;
  };
  await testSession([], [replaceMeanwhile]);
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');

  expect(await auth.verifyIdToken()).toMatchObject({ success: false });
  expect(signedIn()).toBe('Clara Whitlock');
});

it.each([
  ['this tab', () => TestBed.inject(AuthService).signOut()],
  ['another tab', signOutInAnotherTab],
])('stays signed out if %s signs out while the session is being verified', async (_, signOut) => {
  const { identity } = await testSession();
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');
  // Taken before the stub replaces it, or the wrapper would call itself.
  const exchange = window.fetch;
  // Stubbed only after the login, so that the sign-out falls within the check: a response has
  // arrived, but its caller doesn't have it yet.
  vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
    const token = await exchange(...request);
    await signOut();
    return token;
  });

  expect(await auth.verifyIdToken()).toMatchObject({ success: false });
  expect([identity.lastIdToken, localStorage.getItem('local-session')]).toEqual(['', null]);
  expect(signedIn()).toBeUndefined();
});

it('stays signed out if another tab signs out while the session check waits for it', async () => {
  const { identity } = await testSession();
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');
  // The other tab signs out just before the locked work runs. takeUp has read the active person by
  // then. If it read them inside the lock, it would find the blank value, take it for unchanged
  // and keep the session.
  const request = (_name: string, _options: object, run: () => unknown) => {
    void signOutInAnotherTab();
    return run();
  };
  vi.stubGlobal('navigator', { locks: { request } });

  expect(await auth.verifyIdToken()).toMatchObject({ success: false });
  expect([identity.lastIdToken, localStorage.getItem('local-session')]).toEqual(['', null]);
});

it('asks before it cuts off what takes too long to save', async () => {
  await testSession();
  const auth = TestBed.inject(AuthService);
  await auth.login(MIRA, 'maple');
  // A save that never settles, so only a time limit can end the wait for it.
  void TestBed.inject(RunningSaves).add(new Promise(() => undefined));
  const questions: unknown[] = [];
  vi.spyOn(TestBed.inject(SystemAlertModalService), 'confirm').mockImplementation(question => {
    questions.push(question.heading);
    // The heading is pushed first, so the length is 1 at the first question, which gets a yes. The
    // second makes it 2 and gets a no, which keeps the person signed in.
    return Promise.resolve(questions.length === 1);
  });
  // Only setTimeout is faked. The dynamic import of the questions still has to load in real time.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const answer = auth.logoutDialog();
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(await answer).toBe(false);
  expect(questions[1]).toBe('Are you sure you want to discard your changes?');
  expect(signedIn()).toBe('Mira Solberg');
});

it('does not undo a sign-out in another tab that has waited for the end of the sign-in', async () => {
  await testSession();
  // This step comes after takeUp has announced the person. Announcing them again later in the
  // sign-in would overwrite the blank value.
  vi.spyOn(TestBed.inject(SorlaFacade), 'setSorlaSettings').mockImplementationOnce(() => {
    localStorage.setItem('activePerson', '');
    return Promise.resolve();
  });
  await TestBed.inject(AuthService).login(MIRA, 'maple');
  expect(localStorage.getItem('activePerson')).toBe('');
});

// The remembered page belongs to Mira's hash. Clara's differs, so goOn drops the page and opens
// the start page.
it.each([
  [MIRA, '/people'],
  [CLARA, '/'],
])("once Mira's sign-in has expired on a page, %s goes on at %s", async (email, url) => {
  const { kept } = await testSession();
  const auth = TestBed.inject(AuthService);
  const router = TestBed.inject(Router);
  await auth.login(MIRA, 'maple');
  await storeDraftAndId();
  await router.navigateByUrl('/people');
  await TestBed.inject(SIGN_IN_AGAIN)();
  expect(router.url).toBe('/landing');
  expect([...kept.keys()]).toEqual([expect.stringMatching(/:draft$/)]);

  await auth.login(email, 'maple');
  // login alone doesn't navigate. The remembered page is opened from here.
  await auth.afterSignIn();
  expect(router.url).toBe(url);
});

it('does not sign out a kiosk that was restored late when somebody presses "Sign in with Google"', async () => {
  const { identity } = await testSession();
  await TestBed.inject(AuthService).login('hall.kiosk@mapleridge.example', 'maple');
  vi.spyOn(identity, 'sso').mockResolvedValue({ start: vi.fn(), takeResult: vi.fn() });
  expect(await TestBed.inject(SsoService).signInWithIdentityProvider('google')).toBe(false);
  expect(identity.lastIdToken).not.toBe('');
});

it('keeps the identity of a stranger until their account is there', async () => {
  const { comeBackAs } = await testSession();
  const { discard, link } = await comeBackAs(ALEX);

  expect(await join('UNKNOWN')).toMatchObject({ success: false });
  // A refused code returns before signInNewMember, which is what discards the identity. The second
  // attempt can therefore still use it.
  expect(discard).not.toHaveBeenCalled();

  expect(await join('UMRMS')).toMatchObject({ success: true });
  expect(signedIn()).toBe('Alex Morgan');
  expect(link).toHaveBeenCalledOnce();
  expect(TestBed.inject(SsoService).detached).toBeUndefined();
});

it('does not call an account that was created a failure to try again', async () => {
  const { identity } = await testSession();
  // Fails once, after the backend has created the account. The login below uses the real method
  // again and proves that the account exists.
  vi.spyOn(identity, 'signInWithCustomToken').mockRejectedValueOnce(new Error('offline'));
  expect(await join('UMRMS', 'maple-1234')).toMatchObject({ hash: NOT_SIGNED_IN });
  expect(await TestBed.inject(AuthService).login(ALEX, 'maple-1234')).toMatchObject({
    success: true,
  });
});
