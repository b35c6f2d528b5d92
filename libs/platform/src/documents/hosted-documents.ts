/*
 * Serves documents from Firestore while keeping its module out of the first load. Each public
 * method goes through load(), which imports the module when first needed and then hands out one
 * shared instance.
 */
import { type Observable, defer, switchMap } from 'rxjs';
import type { HostedProject } from '../identity/create-identity.ts';
import type { Documents, FieldValues, StoredDocument } from './documents.ts';

/** Loads the vendor's code with the first use. */
export class HostedDocuments implements Documents {
  private readonly project: HostedProject;
  private loaded: Documents | undefined;

  constructor(project: HostedProject) {
    this.project = project;
  }

  async list(collection: string, where?: FieldValues) {
    return (await this.load()).list(collection, where);
  }

  added(collection: string): Observable<StoredDocument> {
    // The import starts on subscription, and if it fails, the subscriber gets the error.
    return defer(() => this.load()).pipe(switchMap(documents => documents.added(collection)));
  }

  async set(path: string, data: object): Promise<void> {
    await (await this.load()).set(path, data);
  }

  async delete(path: string): Promise<void> {
    await (await this.load()).delete(path);
  }

  private async load(): Promise<Documents> {
    const { FirestoreDocuments } = await import('./firestore-documents.ts');
    // Nothing can run between this check and the assignment, so calls that overlap during the
    // import still share one instance.
    return (this.loaded ??= new FirestoreDocuments(this.project));
  }
}
