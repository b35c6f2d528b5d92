import { inject } from '@angular/core';
import {
  Code,
  ConnectError,
  type Interceptor,
  type StreamRequest,
  type UnaryRequest,
} from '@connectrpc/connect';
import { keepClockDifference } from '#domain/date/corrected-time.ts';
import { TokenStatus } from '#domain/token/token-status.ts';
import { Identity } from '#platform/identity/identity.ts';
import { contentOf } from '#platform/identity/token-content.ts';
import type { SystemAlertSnackbarRef } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { isHarmless, isReading } from '#wire/lost-answer/is-harmless.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { OutgoingCalls } from '#app/core/tabs/outgoing-calls.ts';

/** How long a call waits for an expired token to be refreshed, in milliseconds. */
const REFRESH_LIMIT = 5000;
/** The time in an answer that took longer says too little about the device's clock. In milliseconds. */
const PROMPT_ANSWER = 2000;
/** Open conversations send this call all the time, so it must not repeat a message to the user. */
const QUIET = 'getConversation';

/** Puts the user's ID token on every call and reads the backend's verdict on it. */
export function metadataInterceptor(): Interceptor {
  const identity = inject(Identity);
  const failures = inject(FailureService);
  const calls = inject(OutgoingCalls);
  const { version } = inject(ENVIRONMENT_CONFIG);

  /** The message that the sign-in has expired, and the token that was refused. */
  let expiry: { token: string | null; message: SystemAlertSnackbarRef } | undefined;

  const readStatus = (headers: Headers, { header, method }: UnaryRequest | StreamRequest) => {
    const token = header.get('token');
    const status = headers.get('sl-status');
    if (status === null) return;
    const tokenStatus = parseInt(status, 10);
    if (tokenStatus === TokenStatus.EXPIRED) {
      // The user is on the way to the sign-in page, or has followed the message there. Even the sign-out
      // may be refused for the same reason.
      if (!identity.lastIdToken || location.pathname.startsWith('/landing')) return;
      const isRepeated = !!expiry && method.localName === QUIET;
      // It closes by itself, so it must not replace a message that names a lost change.
      if (!isRepeated && !failures.isFailureShown() && !failures.isExpiryShown())
        expiry = { token, message: failures.showExpiry() };
      // The device's clock may be slow. Refresh the token now, so that the next call isn't refused.
      identity.getIdToken(true).catch(failures.report);
    } else if (tokenStatus === TokenStatus.VALID) {
      // A call that was sent before the refusal may be answered after it.
      if (token && token !== expiry?.token) {
        expiry?.message.dismiss();
        expiry = undefined;
      }
    } else {
      console.warn('Unhandled TokenStatus', tokenStatus);
    }
  };

  return next => async request => {
    request.header.set('ngsw-bypass', 'true');
    request.header.set('sl-client-version', version);
    // A call that brings a token of its own, even an empty one, isn't made for the signed-in user.
    if (request.header.has('token')) return next(request);

    const startToken = identity.lastIdToken;
    const call = await calls.begin(!isHarmless(request.method));
    const send = async (token: string) => {
      // In this tab, somebody else may have signed in while the call was waiting.
      if (!isSamePerson(startToken, token))
        throw new ConnectError(FailureMessages.OTHER_PERSON, Code.PermissionDenied);
      if (!call.mayGoOut()) throw otherSorla();
      if (token) request.header.set('token', token);
      const start = Date.now();
      const isFromOtherSorla = async () =>
        isReading(request.method) && !(await call.mayShowAnswer());
      const response = await next(request).catch(async (error: unknown) => {
        // Another Sorla refuses calls about people and records that it doesn't know.
        if (isRefusal(error) && (await isFromOtherSorla())) throw otherSorla();
        throw error;
      });
      compareClocks(response.header, start);
      if (await isFromOtherSorla()) throw otherSorla();
      return response;
    };
    const token = await tokenInTime(identity);
    try {
      const response = await send(token).catch(async (error: unknown) => {
        if (request.stream || !isExpiry(error)) throw error;
        // The device's clock was set since the token was issued, so the token only seemed valid.
        const renewed = await tokenInTime(identity, true);
        if (!renewed || renewed === token) throw error;
        return send(renewed);
      });
      readStatus(response.header, request);
      return response;
    } catch (error) {
      if (error instanceof ConnectError) readStatus(error.metadata, request);
      throw error;
    } finally {
      call.end();
    }
  };
}

/** The refusal of a call that the backend would carry out, or has answered, in another Sorla. */
const otherSorla = () =>
  navigator.onLine
    ? new ConnectError(FailureMessages.OTHER_SORLA_OPEN, Code.Aborted)
    : new ConnectError('', Code.Unavailable);

/**
 * If the token can't be refreshed in time, the call goes out with the old one, and the user learns
 * the result from its answer.
 */
async function tokenInTime(identity: Identity, forceRefresh = false): Promise<string> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<string>(resolve => {
    timer = setTimeout(() => resolve(identity.lastIdToken), REFRESH_LIMIT);
  });
  try {
    return await Promise.race([identity.getIdToken(forceRefresh), limit]);
  } catch {
    return identity.lastIdToken;
  } finally {
    clearTimeout(timer);
  }
}

/** An empty token speaks for nobody, so it can't carry out a call for somebody else. */
function isSamePerson(first: string, second: string): boolean {
  if (!first || !second || first === second) return true;
  const [before, after] = [first, second].map(token => contentOf(token).sorla.person.personHash);
  return before === after;
}

const isRefusal = (error: unknown) =>
  error instanceof ConnectError && [Code.NotFound, Code.PermissionDenied].includes(error.code);

/** Whether a call was refused because its token has expired. It wasn't carried out then. */
const isExpiry = (error: unknown) =>
  error instanceof ConnectError &&
  error.code === Code.Unauthenticated &&
  parseInt(error.metadata.get('sl-status') ?? '', 10) === TokenStatus.EXPIRED;

/** The backend need not expose its `date` header. The device's clock counts then. */
function compareClocks(headers: Headers, start: number): void {
  const date = headers.get('date');
  if (date && Date.now() - start < PROMPT_ANSWER) keepClockDifference(Date.parse(date) - start);
}
