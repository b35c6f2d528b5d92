import { Code, ConnectError } from '@connectrpc/connect';
import { GrpcError } from './grpc-error.ts';

/** Fails like a call for a missing record where a call leaves it out instead. */
export function requireRecord<T>(record: T | undefined): T {
  if (record !== undefined) return record;
  throw new GrpcError(new ConnectError('There is no such record', Code.NotFound));
}
