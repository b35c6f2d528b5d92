import { Code, ConnectError } from '@connectrpc/connect';
import { StatusCode, type StatusReason } from '#generated/common';
import { GrpcError } from '../client/index.ts';

interface StatusAnswer {
  readonly status: StatusCode;
  readonly reason?: StatusReason | readonly StatusReason[] | undefined;
}

const CODES: Readonly<Partial<Record<StatusCode, Code>>> = {
  [StatusCode.BUSY]: Code.ResourceExhausted,
  [StatusCode.INSUFFICIENT_PERMISSIONS]: Code.PermissionDenied,
};

/**
 * For calls that tell in their answer whether they were carried out: `await expectOk(client.openSorla(…))`
 * fails like a failed call, with the server's reason as its message.
 */
export async function expectOk<T extends StatusAnswer>(call: Promise<T>): Promise<T> {
  const answer = await call;
  if (answer.status === StatusCode.OK) return answer;
  const [reason] = [answer.reason ?? []].flat();
  throw new GrpcError(new ConnectError(reason?.message ?? '', CODES[answer.status]));
}
