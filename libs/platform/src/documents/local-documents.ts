import { Observable } from 'rxjs';
import type { Documents, FieldValues, StoredDocument } from './documents.ts';

/** Those of the local platform. */
export class LocalDocuments implements Documents {
  private readonly streamHost: string;

  /** Browsers open at most six connections to a host, so the open streams get a host of their own. */
  constructor(platform: string) {
    this.streamHost = platform.replace('://', '://documents.');
  }

  async list(collection: string, where: FieldValues = {}) {
    const query = new URLSearchParams(where);
    const response = await fetch(`/local-platform/documents/${collection}?${query}`);
    if (!response.ok) throw new Error(`No documents: ${response.status}`);
    return (await response.json()) as StoredDocument[];
  }

  added(collection: string): Observable<StoredDocument> {
    return new Observable(subscriber => {
      const stream = new EventSource(`${this.streamHost}/local-platform/documents/${collection}`);
      stream.onmessage = ({ data }) =>
        subscriber.next(JSON.parse(data as string) as StoredDocument);
      return () => stream.close();
    });
  }

  set(path: string, data: object): Promise<void> {
    return this.write(path, JSON.stringify(data));
  }

  delete(path: string): Promise<void> {
    return this.write(path, '');
  }

  private async write(path: string, body: string): Promise<void> {
    const response = await fetch(`/local-platform/documents/${path}`, { method: 'POST', body });
    if (!response.ok) throw new Error(`The document was not written: ${response.status}`);
  }
}
