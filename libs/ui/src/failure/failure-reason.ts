import type { GrpcError } from '#wire/client/grpc-error.ts';
import { FailureMessages } from './failure-messages.ts';

// gRPC status codes as plain numbers. Importing their enum would add the client to the first page's
// code.
const INVALID_ARGUMENT = 3;
const DEADLINE_EXCEEDED = 4;
const NOT_FOUND = 5;
const PERMISSION_DENIED = 7;
const FAILED_PRECONDITION = 9;
const UNIMPLEMENTED = 12;
const UNAVAILABLE = 14;
const UNAUTHENTICATED = 16;

const REASONS: Readonly<Record<number, string>> = {
  [DEADLINE_EXCEEDED]: FailureMessages.MAY_BE_SAVED,
  [NOT_FOUND]: FailureMessages.GONE,
  [PERMISSION_DENIED]: FailureMessages.NO_PERMISSION,
  [UNIMPLEMENTED]: FailureMessages.NOT_AVAILABLE,
  [UNAVAILABLE]: FailureMessages.NO_CONNECTION,
  [UNAUTHENTICATED]: FailureMessages.SIGN_IN_EXPIRED,
};

/** Reasons for which the client itself refuses a call. */
const OWN_REASONS: readonly string[] = [
  FailureMessages.OTHER_SORLA_OPEN,
  FailureMessages.OTHER_PERSON,
];

/**
 * Returns the reason for a failed call in words for the user. Undefined if it would not help them.
 */
export function failureReason(error: unknown): string | undefined {
  const failed = callErrorOf(error);
  if (!failed) return undefined;
  return OWN_REASONS.includes(failed.message) ? failed.message : REASONS[failed.code];
}

/** Whether the answer was lost, so that nobody knows whether the call has failed. */
export const mayBeSaved = (error: unknown): boolean =>
  failureReason(error) === FailureMessages.MAY_BE_SAVED;

/** Appends the reason, if there is one: "Could not end hall pass. There is no connection. …" */
export function withReason(whatFailed: string, error: unknown): string {
  const reason = failureReason(error);
  if (!reason && canRetryChange(error)) return whatFailed;
  if (mayBeSaved(error)) return FailureMessages.MAY_BE_SAVED;
  // The reason contains its own advice. After a refusal, "try again" would be wrong.
  const statement = whatFailed.replace(/(,|(?<=[.!])) [^.,!]*\btry again( later)?\.?$/i, '');
  return reason ? joinSentences(statement, reason) : statement;
}

/** Adds a full stop to the first text if it has none. */
export const joinSentences = (first: string, second: string): string =>
  `${first}${/[.!]$/.test(first) ? '' : '.'} ${second}`;

/** False when the user lacks the right, so the same call would be refused again. */
export const canRetry = (error: unknown): boolean => statusCodeOf(error) !== PERMISSION_DENIED;

/**
 * Status codes after which a change must not be sent again. It would be refused again, because the
 * user lacks the right or somebody else was faster, or it could be saved twice, because the answer
 * was lost.
 */
const FINAL: readonly unknown[] = [
  DEADLINE_EXCEEDED,
  NOT_FOUND,
  PERMISSION_DENIED,
  FAILED_PRECONDITION,
];

/** Like `canRetry`, for a call that changes something. */
export const canRetryChange = (error: unknown): boolean => !FINAL.includes(statusCodeOf(error));

/** Whether a change was refused because somebody else was faster. */
export const isTooLate = (error: unknown): boolean => statusCodeOf(error) === FAILED_PRECONDITION;

/** Whether the backend refused the values, for example because something was removed meanwhile. */
export const isInvalid = (error: unknown): boolean => statusCodeOf(error) === INVALID_ARGUMENT;

/**
 * Returns a message for a failed call. If somebody else was faster it is `tooLate`, such as "This
 * request has already been answered". Pass it to a call runner as `failed`.
 */
export const unlessTooLate = (failed: string, tooLate: string) => (error: unknown) =>
  isTooLate(error) ? tooLate : failed;

/**
 * Like `unlessTooLate`, for calls that a rule can refuse. The backend explains the refusal to the
 * user, with the names of those whom it concerns.
 */
export const unlessRefused = (failed: string) => (error: unknown) =>
  (isTooLate(error) && callErrorOf(error)!.message) || failed;

const statusCodeOf = (error: unknown): number | undefined => callErrorOf(error)?.code;

/** Returns the failed call that caused an error. */
export function callErrorOf(error: unknown): GrpcError | undefined {
  if (!(error instanceof Error)) return undefined;
  const isCallError = error.name === 'GrpcError' || error.name === 'NetworkError';
  return isCallError ? (error as GrpcError) : callErrorOf(error.cause);
}
