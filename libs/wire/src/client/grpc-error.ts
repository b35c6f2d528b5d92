import { Code, ConnectError } from '@connectrpc/connect';

/** A failed call: the server's own text and the numeric gRPC status code. */
export class GrpcError extends Error {
  /** "NetworkError" when no server answered, so that trying again may help. */
  override readonly name: 'GrpcError' | 'NetworkError';
  readonly code: Code;
  /** Which call failed, as in "rpc TermManager.CreateTerm". */
  readonly call: string;

  constructor(reason: unknown, call = '') {
    const { rawMessage, code, cause } = ConnectError.from(reason);
    super(rawMessage, { cause });
    this.call = call;
    // A refusal by the server has no cause. After a lost connection, the cause is the failure of
    // fetch() or an incomplete answer.
    this.code = cause === undefined ? code : Code.Unavailable;
    this.name = this.code === Code.Unavailable ? 'NetworkError' : 'GrpcError';
  }
}
