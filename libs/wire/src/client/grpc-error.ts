import { Code, ConnectError } from '@connectrpc/connect';

/**
 * Whether the answer was lost. The cause is then the failure of fetch() or an incomplete answer, or
 * a gateway reports it with the status 4 or 14. Errors of the client itself have neither, because
 * such calls were never sent.
 */
export function isLost(error: unknown): boolean {
  const { cause, metadata } = ConnectError.from(error);
  return cause !== undefined || ['4', '14'].includes(metadata.get('grpc-status') ?? '');
}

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
    this.code = isLost(reason) ? Code.Unavailable : code;
    this.name = this.code === Code.Unavailable ? 'NetworkError' : 'GrpcError';
  }
}
