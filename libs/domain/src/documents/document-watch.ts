/** One listener on the local platform's document stream. The request's body is a list of these. */
export interface DocumentWatch {
  readonly collection: string;
  /** The last version that the listener has seen, if it continues an earlier stream. */
  readonly after?: number | undefined;
}

/** One line of the stream. `watch` is an index into the request's list. */
export type WatchUpdate =
  | { readonly watch: number; readonly isRefused: true }
  | {
      readonly watch: number;
      readonly version: number;
      readonly documents: readonly { readonly id: string; readonly data: unknown }[];
    };
