import type { Observable } from 'rxjs';

export interface StoredDocument {
  readonly id: string;
  readonly data: unknown;
  /** False for those that were there before anybody looked. */
  readonly isNew: boolean;
}

export type FieldValues = Readonly<Record<string, string>>;

/**
 * Records that the backend and the clients leave for each other, by paths such as
 * "realtime-events/HASH/events/ID". Of an odd number of parts it is a collection.
 */
export abstract class Documents {
  /** Those whose fields have the values of `where`. */
  abstract list(
    collection: string,
    where?: FieldValues,
  ): Promise<readonly Pick<StoredDocument, 'id' | 'data'>[]>;
  /** Those of the collection, and each that is added, until nobody listens. */
  abstract added(collection: string): Observable<StoredDocument>;
  abstract set(path: string, data: object): Promise<void>;
  abstract delete(path: string): Promise<void>;
}
