import { Code, ConnectError } from '@connectrpc/connect';
import { GrpcError } from './grpc-error.ts';

/** Throws the error of a missing record, for calls that leave out the record instead of failing. */
export function requireRecord<T>(record: T | undefined): T {
  if (record !== undefined) return record;
  throw new GrpcError(new ConnectError('There is no such record', Code.NotFound));
}
