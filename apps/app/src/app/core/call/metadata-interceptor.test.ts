import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { Code, ConnectError, type UnaryRequest, type UnaryResponse } from '@connectrpc/connect';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { LoginManager } from '#generated/services/login_manager';
import { Messaging } from '#generated/services/messaging';
import { NotificationManager } from '#generated/services/notification_manager';
import { Identity } from '#platform/identity/identity.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { metadataInterceptor } from './metadata-interceptor.ts';

const method = LoginManager.method.onStartup;

/** An ID token, which begins with its name. */
const tokenOf = (name: string, personHash = 'ada') =>
  name && `${name}.${btoa(JSON.stringify({ sorla: { person: { personHash } } }))}`;
const nameOf = (token = '') => token.split('.')[0];

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/** Returns the interceptor, and the function that shows messages to the user. */
function setUp(getIdToken: (forceRefresh?: boolean) => Promise<string>) {
  const identity = { lastIdToken: tokenOf('old'), getIdToken: vi.fn(getIdToken) };
  TestBed.configureTestingModule({
    providers: [
      { provide: ENVIRONMENT_CONFIG, useValue: { version: '7.9.0' } },
      { provide: Identity, useValue: identity },
    ],
  });
  const open = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'open');
  return { intercept: TestBed.runInInjectionContext(metadataInterceptor), open };
}

/**
 * Sends a call whose answer has that status. Returns the headers that were sent and the messages
 * that the user saw.
 */
async function send(getIdToken: () => Promise<string>, status: string, headers = {}) {
  const { intercept, open } = setUp(getIdToken);
  const request = { header: new Headers(headers), method } as unknown as UnaryRequest;
  const response = { header: new Headers({ 'sl-status': status }) } as UnaryResponse;
  const answer = intercept(() => Promise.resolve(response))(request);
  await vi.advanceTimersByTimeAsync(10_000);
  await answer;
  return { sent: Object.fromEntries(request.header), told: open.mock.calls.length };
}

const after = (delay: number, token: string) => () =>
  new Promise<string>(resolve => setTimeout(() => resolve(tokenOf(token)), delay));

it.each([
  ['the token', after(0, 'new'), 'new'],
  ['a token that is just being refreshed', after(2000, 'new'), 'new'],
  ['the old token if that takes too long', after(60_000, 'new'), 'old'],
  ['the old token if that fails', () => Promise.reject(new Error('No network')), 'old'],
  ['no token while nobody is signed in', after(0, ''), ''],
])('puts %s on a call', async (_what, getIdToken, token) => {
  const { sent } = await send(getIdToken, '0');
  expect(nameOf(sent['token'])).toBe(token);
  expect(sent).toMatchObject({ 'ngsw-bypass': 'true', 'sl-client-version': '7.9.0' });
});

it('tells that the sign-in has expired, but not of a call that speaks for somebody else', async () => {
  expect(await send(after(0, 'new'), '1')).toMatchObject({ told: 1 });
  TestBed.resetTestingModule();
  const { sent, told } = await send(after(0, 'new'), '1', { token: '' });
  expect([sent['token'], told]).toEqual(['', 0]);
});

it.each([
  { what: 'the next token is accepted', later: ['new 0'], stays: false },
  { what: 'several calls were refused before that', later: ['old 1', 'new 0'], stays: false },
  { what: 'an earlier call with the same token is answered late', later: ['old 0'], stays: true },
  { what: 'a call without a token is answered', later: [' 0'], stays: true },
  { what: 'an answer says nothing about the token', later: ['new'], stays: true },
  { what: 'a change was lost', lost: true, later: ['old 1', 'new 0'], stays: true },
  {
    what: 'a change was lost a minute ago',
    lost: true,
    wait: 60_000,
    later: ['old 1'],
    stays: false,
  },
  {
    what: 'a change was lost a minute ago, because the sign-in had expired',
    lost: true,
    error: new GrpcError(new ConnectError('Expired', Code.Unauthenticated)),
    wait: 60_000,
    later: ['old 1'],
    stays: true,
  },
])('if $what, the message stays: $stays', async ({ later, lost, error, wait = 0, stays }) => {
  let token = '';
  const { intercept, open } = setUp(() => Promise.resolve(tokenOf(token)));
  const answer = async (call: string) => {
    const [name = '', status] = call.split(' ');
    token = name;
    const header = new Headers(status ? { 'sl-status': status } : {});
    const request = { header: new Headers(), method } as unknown as UnaryRequest;
    await intercept(() => Promise.resolve({ header } as UnaryResponse))(request);
  };
  await answer('old 1');
  vi.spyOn(console, 'error').mockReturnValue();
  if (lost)
    TestBed.inject(FailureService).show('Failed to end hall pass', error ?? new Error('Broken'));
  vi.advanceTimersByTime(wait);
  const message = open.mock.results.at(-1)!.value as SystemAlertSnackbarRef;
  for (const call of later) await answer(call);
  expect(message.isShown()).toBe(stays);
});

it('tells it once while the message is shown, and repeats it for any call but the check of new messages', async () => {
  let token = 'old';
  const { intercept, open } = setUp(() => after(0, token)());
  const isToldAfter = async (called: UnaryRequest['method'], status = '1') => {
    open.mockClear();
    const request = { header: new Headers(), method: called } as unknown as UnaryRequest;
    const response = { header: new Headers({ 'sl-status': status }) } as UnaryResponse;
    const answer = intercept(() => Promise.resolve(response))(request);
    await vi.advanceTimersByTimeAsync(10);
    await answer;
    return open.mock.calls.length > 0;
  };
  const { getConversation } = Messaging.method;
  const close = () => TestBed.inject(SystemAlertSnackBarService).dismiss();
  expect(await isToldAfter(getConversation)).toBe(true);
  expect(await isToldAfter(method)).toBe(false);
  close();
  expect(await isToldAfter(getConversation)).toBe(false);
  expect(await isToldAfter(method)).toBe(true);
  close();

  token = 'new';
  await isToldAfter(method, '0');
  expect(await isToldAfter(getConversation)).toBe(true);
});

it('does not tell it again to somebody who has gone to sign in', async () => {
  history.replaceState({}, '', '/landing/email');
  onTestFinished(() => history.replaceState({}, '', '/'));
  expect(await send(after(0, 'new'), '1')).toMatchObject({ told: 0 });
});

it('does not tell it to somebody whom another call has signed out', async () => {
  const { intercept, open } = setUp(after(0, 'old'));
  const next = () => {
    Object.assign(TestBed.inject(Identity), { lastIdToken: '' });
    return Promise.resolve({ header: new Headers({ 'sl-status': '1' }) } as UnaryResponse);
  };
  const answer = intercept(next)({ header: new Headers(), method } as unknown as UnaryRequest);
  await vi.advanceTimersByTimeAsync(10);
  await answer;
  expect(open).not.toHaveBeenCalled();
});

it('warns of a status that it does not know', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await send(after(0, 'new'), 'abc');
  expect(warn).toHaveBeenCalledWith('Unhandled TokenStatus', NaN);
});

it.each([
  { what: 'repeats a call whose token had expired', refusals: 1, tokens: ['old', 'new'], told: 0 },
  { what: 'reports a new token that is refused', refusals: 2, tokens: ['old', 'new'], told: 1 },
  { what: 'does not repeat a stream', stream: true, refusals: 1, tokens: ['old'], told: 1 },
  {
    what: 'repeats nothing after another tab has changed the Sorla',
    meanwhile: () => localStorage.setItem('activeSorla', 'b'),
    refusals: 1,
    tokens: ['old'],
    told: 0,
  },
  {
    what: 'repeats no change after this tab has changed the Sorla',
    meanwhile: () => TestBed.inject(TabSession).announce('sorla', 'b'),
    refusals: 1,
    tokens: ['old'],
    told: 0,
  },
  {
    what: 'repeats nothing for somebody else who has signed in in this tab',
    person: 'ben',
    refusals: 1,
    tokens: ['old'],
    told: 0,
  },
])('$what', async ({ refusals, tokens, told, stream = false, meanwhile, person }) => {
  localStorage.setItem('activeSorla', 'a');
  const { intercept, open } = setUp((forceRefresh = false) => {
    if (forceRefresh) meanwhile?.();
    return Promise.resolve(forceRefresh ? tokenOf('new', person) : tokenOf('old'));
  });
  const sent: unknown[] = [];
  const next = vi.fn(({ header }: UnaryRequest) => {
    sent.push(nameOf(header.get('token')!));
    const isRefused = sent.length <= refusals;
    return isRefused
      ? Promise.reject(new ConnectError('No', Code.Unauthenticated, { 'sl-status': '1' }))
      : Promise.resolve({ header: new Headers() } as UnaryResponse);
  });
  const request = {
    header: new Headers(),
    stream,
    method: HallPassManager.method.createHallPass,
  } as unknown as UnaryRequest;
  await intercept(next as never)(request).catch(() => undefined);
  localStorage.clear();
  expect([sent, open.mock.calls.length]).toEqual([tokens, told]);
});

it('carries out no change in the Sorla to which this tab is changing', async () => {
  const { intercept } = setUp(() => Promise.resolve(tokenOf('new')));
  await TestBed.inject(TabSession).announceSorlaChange();
  const next = vi.fn();
  const request = { header: new Headers(), method: HallPassManager.method.createHallPass };
  await expect(intercept(next)(request as unknown as UnaryRequest)).rejects.toThrow(
    'Another of your Sorlas is open now',
  );
  expect(next).not.toHaveBeenCalled();
  localStorage.clear();
});

it.each([
  ['a new pass', true, HallPassManager.method.createHallPass],
  ['the list of passes', false, HallPassManager.method.getHallPasses],
  ['a notification that is marked as read', false, NotificationManager.method.markRead],
])('a sign-out waits for %s: %s', async (_what, isAwaited, method) => {
  const { intercept } = setUp(() => Promise.resolve(tokenOf('new')));
  const lock = vi.spyOn(TestBed.inject(TabSession), 'keepSorla');
  const request = { header: new Headers(), method } as unknown as UnaryRequest;
  await intercept(() => Promise.resolve({ header: new Headers() } as UnaryResponse))(request);
  expect(lock).toHaveBeenCalledTimes(Number(isAwaited));
});

it.each([
  ['a list', HallPassManager.method.getHallPasses, 'refused'],
  ['the number of a conversation', Messaging.method.startConversation, 'refused'],
  ['what is noted in the background', NotificationManager.method.markRead, 'accepted'],
])('if another Sorla was open, the answer with %s is %s', async (_what, called, expected) => {
  const { intercept } = setUp(() => Promise.resolve(tokenOf('new')));
  const next = () => {
    TestBed.inject(TabSession).holdCalls(true);
    return Promise.resolve({ header: new Headers() } as UnaryResponse);
  };
  const request = { header: new Headers(), method: called } as unknown as UnaryRequest;
  const answer = intercept(next)(request).then(
    () => 'accepted',
    () => 'refused',
  );
  expect(await answer).toBe(expected);
});

it('names the open Sorla as the reason if that one has refused the call', async () => {
  const { intercept } = setUp(() => Promise.resolve(tokenOf('new')));
  const next = () => {
    TestBed.inject(TabSession).holdCalls(true);
    return Promise.reject(new ConnectError('Not in this school', Code.PermissionDenied));
  };
  const method = Messaging.method.startConversation;
  const request = { header: new Headers(), method } as unknown as UnaryRequest;
  await expect(intercept(next)(request)).rejects.toThrow(FailureMessages.OTHER_SORLA_OPEN);
});

it('corrects the time by the clock of the latest prompt answer', async () => {
  const { intercept } = setUp(() => Promise.resolve(tokenOf('new')));
  /** Returns the correction in seconds after an answer from a backend whose clock is ahead. */
  const correctionAfter = async (ahead: number, duration = 0) => {
    const date = new Date(Date.now() + ahead * 1000).toUTCString();
    const answer = intercept(async () => {
      await new Promise(resolve => setTimeout(resolve, duration * 1000));
      return { header: new Headers({ date }) } as UnaryResponse;
    })({ header: new Headers(), method } as unknown as UnaryRequest);
    await vi.advanceTimersByTimeAsync(duration * 1000);
    await answer;
    return (correctedTime().getTime() - Date.now()) / 1000;
  };
  vi.setSystemTime(new Date(2026, 4, 12, 10, 15));

  expect(await correctionAfter(4)).toBe(0);
  expect(await correctionAfter(480)).toBe(480);
  expect(await correctionAfter(481)).toBe(480);
  expect(await correctionAfter(90, 2)).toBe(480);
  expect(await correctionAfter(-90, 1)).toBe(-90);
  expect(await correctionAfter(5)).toBe(5);
  expect(await correctionAfter(4)).toBe(5);

  for (const ahead of [-300, 300]) {
    expect(await correctionAfter(ahead)).toBe(ahead);
    vi.setSystemTime(Date.now() + ahead * 1000); // The clock is set right.
    expect(correctedTime().getTime()).toBe(Date.now());
  }
  expect(await correctionAfter(300)).toBe(300);
  vi.setSystemTime(Date.now() + 3_600_000); // The device has slept.
  expect(correctedTime().getTime()).toBe(Date.now() + 300_000);

  // In the wrong time zone, with a clock that was set by hand.
  expect(await correctionAfter(30 * 60 - 20)).toBe(0);
});
