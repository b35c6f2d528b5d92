import type { GrpcError } from '#wire/client/grpc-error.ts';
import { FailureMessages } from './failure-messages.ts';

// gRPC status codes as plain numbers: importing their enum would pull the client into the first page.
const NOT_FOUND = 5;
const PERMISSION_DENIED = 7;
const FAILED_PRECONDITION = 9;
const UNIMPLEMENTED = 12;
const UNAVAILABLE = 14;
const UNAUTHENTICATED = 16;

const REASONS: Readonly<Record<number, string>> = {
  [NOT_FOUND]: FailureMessages.GONE,
  [PERMISSION_DENIED]: FailureMessages.NO_PERMISSION,
  [UNIMPLEMENTED]: FailureMessages.NOT_AVAILABLE,
  [UNAVAILABLE]: FailureMessages.NO_CONNECTION,
  [UNAUTHENTICATED]: FailureMessages.SIGN_IN_EXPIRED,
};

/** Why a call failed, in words for the user. Undefined when the reason would not help them. */
export function failureReason(error: unknown): string | undefined {
  const code = statusCodeOf(error);
  return code === undefined ? undefined : REASONS[code];
}

/** Appends the reason, if there is one: "Could not end hall pass. There is no connection. …" */
export function withReason(whatFailed: string, error: unknown): string {
  const reason = failureReason(error);
  if (!reason && canRetryChange(error)) return whatFailed;
  // The reason brings its own advice, and "try again" would be wrong after a refusal.
  const statement = whatFailed.replace(/,? (please )?try again( later)?\.?$/i, '');
  if (!reason) return statement;
  return `${statement}${/[.!]$/.test(statement) ? '' : '.'} ${reason}`;
}

/** False when the user lacks the right, so the same call would be refused again. */
export const canRetry = (error: unknown): boolean => statusCodeOf(error) !== PERMISSION_DENIED;

/** For a change, which is also refused again once somebody else has deleted or answered the thing. */
export const canRetryChange = (error: unknown): boolean =>
  canRetry(error) && ![NOT_FOUND, FAILED_PRECONDITION].includes(statusCodeOf(error) ?? 0);

/**
 * What to tell of a failed call where somebody else may have been quicker: "This request has already been
 * answered". Give it to a call runner as `failed`.
 */
export const unlessTooLate = (failed: string, tooLate: string) => (error: unknown) =>
  statusCodeOf(error) === FAILED_PRECONDITION ? tooLate : failed;

function statusCodeOf(error: unknown): number | undefined {
  if (!(error instanceof Error)) return undefined;
  const isCallError = error.name === 'GrpcError' || error.name === 'NetworkError';
  return isCallError ? (error as GrpcError).code : statusCodeOf(error.cause);
}
