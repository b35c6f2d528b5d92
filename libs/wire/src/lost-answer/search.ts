import type {
  DescMethodUnary,
  DescService,
  MessageInitShape,
  MessageShape,
} from '@bufbuild/protobuf';
import type { GrpcClient } from '../client/grpc-client.ts';

/** The latest answer of a reading call. */
export interface Reading {
  readonly request: object;
  readonly answer: object;
}

/** Tools for finding what a call has saved. */
export interface Search<S extends DescService = DescService> {
  readonly method: DescMethodUnary;
  /** The client of the service that the call belongs to. */
  readonly client: GrpcClient<S>;
  /** The hash of the person who made the call. */
  readonly caller: string;
  /** The client of another service. */
  readonly use: <T extends DescService>(service: T) => GrpcClient<T>;
  /** Whether something was made by this call, rather than before it. */
  readonly isNew: (time: Date) => boolean;
  /** What the screen had read before the call. */
  readonly lastRead: (call: string) => Reading | undefined;
}

/**
 * Resolves to the answer that was lost, or to undefined if nothing was saved. `others` are the
 * different requests that the page has just sent with the same call.
 */
export type Finder = (
  request: object,
  search: Search,
  others: readonly object[],
) => Promise<object | undefined>;

type Finders<S extends DescService> = {
  readonly [M in keyof S['method']]?: S['method'][M] extends DescMethodUnary<infer I, infer O>
    ? (
        request: MessageShape<I>,
        search: Search<S>,
        others: readonly MessageShape<I>[],
      ) => Promise<MessageInitShape<O> | undefined>
    : never;
};

/** The finders for the calls of a service, by call. */
export const finders = <S extends DescService>(byCall: Finders<S>) =>
  byCall as Readonly<Record<string, Finder>>;
