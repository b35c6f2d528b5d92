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
    // A server's refusal has no cause. A lost connection has: the failure of fetch() or a torn answer.
    this.code = cause === undefined ? code : Code.Unavailable;
    this.name = this.code === Code.Unavailable ? 'NetworkError' : 'GrpcError';
  }
}
