import { inject } from '@angular/core';
import type {
  DescMethodServerStreaming,
  DescMethodUnary,
  DescService,
  MessageInitShape,
  MessageShape,
} from '@bufbuild/protobuf';
import { type CallOptions, createClient, makeAnyClient } from '@connectrpc/connect';
import { type Observable, Subject } from 'rxjs';
import { GRPC_TRANSPORT } from '../transport/grpc-transport.ts';
import { GrpcError } from './grpc-error.ts';

/** Both abort the call. */
interface Abortable {
  readonly cancel: () => void;
  readonly close: () => void;
}

/** A pending call, with its name. It rejects with a `GrpcError`. */
export type PendingCall<T> = Promise<T> & Abortable & { readonly call: string };

/** The messages of an open call. Unsubscribing doesn't end the call, so close it as well. */
export type MessageStream<T> = Observable<T> & Abortable;

/** One method per RPC, started at once. Requests are plain objects. */
export type GrpcClient<S extends DescService> = {
  readonly [M in keyof S['method']]: S['method'][M] extends DescMethodUnary<infer I, infer O>
    ? (request: MessageInitShape<I>) => PendingCall<MessageShape<O>>
    : S['method'][M] extends DescMethodServerStreaming<infer I, infer O>
      ? (request: MessageInitShape<I>) => MessageStream<MessageShape<O>>
      : never;
};

type ConnectMethod = (
  request: object,
  options: CallOptions,
) => Promise<object> | AsyncIterable<object>;

/**
 * Creates the client of a service, as in `private readonly client = grpcClient(HallPassManager)`.
 */
export function grpcClient<S extends DescService>(
  service: S,
  transport = inject(GRPC_TRANSPORT),
): GrpcClient<S> {
  const connectClient = createClient(service, transport) as Record<string, ConnectMethod>;

  return makeAnyClient(service, method => (request: object) => {
    const call = String(method);
    const controller = new AbortController();
    const { signal } = controller;
    const answer = connectClient[method.localName]!(request, { signal });
    const abort = () => controller.abort();
    const fail = (reason: unknown): never => {
      throw new GrpcError(reason, call);
    };
    return Object.assign(answer instanceof Promise ? answer.catch(fail) : deliver(answer, signal), {
      cancel: abort,
      close: abort,
      call,
    });
  }) as GrpcClient<S>;
}

/** Starts reading at once. A subscriber that joins in the same task misses nothing. */
function deliver<T>(messages: AsyncIterable<T>, signal: AbortSignal): Observable<T> {
  const stream = new Subject<T>();
  const read = async () => {
    for await (const message of messages) stream.next(message);
    stream.complete();
  };
  read().catch((reason: unknown) => {
    if (!signal.aborted) stream.error(new GrpcError(reason));
  });
  return stream.asObservable();
}
