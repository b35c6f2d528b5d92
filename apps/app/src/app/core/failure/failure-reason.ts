import type { GrpcError } from '#wire/client';
import { CoreMessages } from '../core-messages.ts';

/** By gRPC status code, in numbers: their enumeration would bring the whole client to the first page. */
const REASONS: Readonly<Record<number, string>> = {
  7: CoreMessages.NO_PERMISSION,
  12: CoreMessages.NOT_AVAILABLE,
  14: CoreMessages.NO_CONNECTION,
  16: CoreMessages.SIGN_IN_EXPIRED,
};

/** Why a call failed, in words that help the user; undefined where nothing can be done about it. */
export const failureReason = (error: unknown): string | undefined =>
  isGrpcError(error) ? REASONS[error.code] : undefined;

const isGrpcError = (error: unknown): error is GrpcError =>
  error instanceof Error && (error.name === 'GrpcError' || error.name === 'NetworkError');

/** Tells what failed and, if it helps, why: "Could not end hall pass. There is no connection." */
export function withReason(whatFailed: string, error: unknown): string {
  const reason = failureReason(error);
  return reason ? `${whatFailed.replace(/\.$/, '')}. ${reason}` : whatFailed;
}
