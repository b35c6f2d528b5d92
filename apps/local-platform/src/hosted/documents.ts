import { EventEmitter } from 'node:events';
import { clock } from '../clock.ts';
import { regionData } from '../region.ts';
import type { School } from '../school.ts';

export const JOIN_CODES = 'JoinCodeCountry';

/** Long enough to bridge a short loss of the connection. */
const NOTICE_LIFETIME = 60_000;

interface StoredDocument {
  readonly id: string;
  readonly data: object;
  readonly version: number;
  /** Limits the document to people who have this school open. */
  readonly school?: School | undefined;
}

/**
 * The hosted document database. It contains records by their path, such as
 * "realtime-events/clara-whitlock/events/7".
 */
class Documents {
  /**
   * Increases with every write, and also after a restart, so that open pages can continue
   * listening.
   */
  version = Math.floor(performance.timeOrigin);
  private readonly collections = new Map<string, Map<string, StoredDocument>>();
  private readonly writes = new EventEmitter().setMaxListeners(0);

  list(collection: string): readonly StoredDocument[] {
    return [...(this.collections.get(collection)?.values() ?? [])];
  }

  has(collection: string, id: string): boolean {
    return this.collections.get(collection)?.has(id) ?? false;
  }

  /** Adds a document of a school. It is removed after a minute. */
  addNotice(collection: string, data: object, school: School): void {
    const id = String(this.version + 1);
    this.set(collection, id, data, school);
    clock.at(new Date(clock.now().getTime() + NOTICE_LIFETIME), () => this.delete(collection, id));
  }

  set(collection: string, id: string, data: object, school?: School): void {
    const documents = this.collections.get(collection) ?? new Map<string, StoredDocument>();
    documents.set(id, { id, data, version: ++this.version, school });
    this.collections.set(collection, documents);
    this.writes.emit(collection);
  }

  delete(collection: string, id: string): void {
    this.collections.get(collection)?.delete(id);
  }

  /** Returns a function that removes the listener. */
  onWrite(collection: string, listener: () => void): () => void {
    this.writes.on(collection, listener);
    return () => this.writes.off(collection, listener);
  }
}

export const documents = regionData(({ country }) => {
  const stored = new Documents();
  // A join code without the usual prefix of its region.
  if (country === 'INTL') stored.set(JOIN_CODES, 'harbour', { code: 'HARBOUR', country });
  return stored;
});
