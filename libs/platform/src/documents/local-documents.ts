/*
 * Reads and writes documents over HTTP on the local platform's server. Calls meet in request(),
 * which adds the identity's token, repeats a refused call once and turns other failures into
 * errors. Watching for added documents is left to a DocumentStream, which posts its watches
 * through the same method.
 */
import type { Observable } from 'rxjs';
import type { Identity } from '../identity/identity.ts';
import { DocumentStream } from './document-stream.ts';
import type { Documents, FieldValues, StoredDocument } from './documents.ts';

/** The documents of the local platform. */
export class LocalDocuments implements Documents {
  private readonly url: string;
  private readonly identity: Pick<Identity, 'getIdToken'>;
  /**
   * This is set before the constructor body assigns url and identity, so the stream must not call
   * back while it is being constructed.
   */
  private readonly stream = new DocumentStream((watches, signal) =>
    this.request('', { method: 'POST', body: JSON.stringify(watches), signal }),
  );

  constructor(host: string, identity: Pick<Identity, 'getIdToken'>) {
    this.url = `${host}/local-platform/documents/`;
    this.identity = identity;
  }

  async list(collection: string, where: FieldValues = {}) {
    const response = await this.request(`${collection}?${new URLSearchParams(where)}`);
    return (await response.json()) as StoredDocument[];
  }

  added(collection: string): Observable<StoredDocument> {
    return this.stream.added(collection);
  }

  async set(path: string, data: object): Promise<void> {
    await this.request(path, { method: 'POST', body: JSON.stringify(data) });
  }

  /** An empty body deletes. */
  async delete(path: string): Promise<void> {
    await this.request(path, { method: 'POST' });
  }

  private async request(path: string, init: RequestInit = {}, isRetry = false): Promise<Response> {
    const token = await this.identity.getIdToken(isRetry);
    // Reads by list() name no method, so they go out even with an empty token.
    if (!token && init.method) throw new Error('Nobody is signed in');
    const response = await fetch(this.url + path, { ...init, headers: { token } });
    // The second try passes true to getIdToken, and another 401 then throws instead of looping.
    if (response.status === 401 && token && !isRetry) return this.request(path, init, true);
    if (!response.ok) throw new Error(`The documents were refused: ${response.status}`);
    return response;
  }
}
