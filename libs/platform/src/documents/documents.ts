import { Service, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { HOSTED_PROJECT } from '../identity/hosted-project.ts';
import { Identity } from '../identity/identity.ts';
import { DOCUMENTS_HOST } from './documents-host.ts';
import { HostedDocuments } from './hosted-documents.ts';
import { LocalDocuments } from './local-documents.ts';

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
@Service({ factory: createDocuments })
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

function createDocuments(): Documents {
  const project = inject(HOSTED_PROJECT, { optional: true });
  return project
    ? new HostedDocuments(project)
    : new LocalDocuments(inject(DOCUMENTS_HOST), inject(Identity));
}
