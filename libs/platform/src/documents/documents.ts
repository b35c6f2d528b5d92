import type { Observable } from 'rxjs';

export interface StoredDocument {
  readonly id: string;
  readonly data: unknown;
  /** False for documents that existed before this listener started. */
  readonly isNew: boolean;
}

export type FieldValues = Readonly<Record<string, string>>;

/**
 * Records that the backend and the clients leave for each other, by paths such as
 * "realtime-events/HASH/events/ID". A path with an odd number of parts names a collection.
 */
export abstract class Documents {
  /** Returns the documents whose fields have the values of `where`. */
  abstract list(
    collection: string,
    where?: FieldValues,
  ): Promise<readonly Pick<StoredDocument, 'id' | 'data'>[]>;
  /**
   * Emits the documents of the collection, and then each that is added, until it is unsubscribed.
   */
  abstract added(collection: string): Observable<StoredDocument>;
  abstract set(path: string, data: object): Promise<void>;
  abstract delete(path: string): Promise<void>;
}
