import { Code, ConnectError } from '@connectrpc/connect';
import { StatusCode, type StatusReason } from '#generated/common';
import { GrpcError } from '../client/grpc-error.ts';

interface StatusAnswer {
  readonly status: StatusCode;
  readonly reason?: StatusReason | readonly StatusReason[] | undefined;
}

const CODES: Readonly<Partial<Record<StatusCode, Code>>> = {
  [StatusCode.BUSY]: Code.ResourceExhausted,
  [StatusCode.INSUFFICIENT_PERMISSIONS]: Code.PermissionDenied,
};

/**
 * For calls whose response has a `status`: `await expectOk(client.openSorla(…))` rejects with a
 * `GrpcError` unless it is OK. The error's message is the server's reason.
 */
export async function expectOk<T extends StatusAnswer>(
  pending: Promise<T> & { readonly call?: string },
): Promise<T> {
  const answer = await pending;
  if (answer.status === StatusCode.OK) return answer;
  const [reason] = [answer.reason ?? []].flat();
  throw new GrpcError(new ConnectError(reason?.message ?? '', CODES[answer.status]), pending.call);
}
