import { EventEmitter } from 'node:events';
import { regionData } from '../region.ts';

interface StoredDocument {
  readonly id: string;
  readonly data: object;
}

/** The hosted document database: records by their path, as in "realtime-events/clara-whitlock/events/7". */
class Documents {
  private readonly collections = new Map<string, Map<string, object>>();
  private readonly added = new EventEmitter().setMaxListeners(0);
  private lastId = 0;

  list(collection: string): readonly StoredDocument[] {
    return [...(this.collections.get(collection) ?? [])].map(([id, data]) => ({ id, data }));
  }

  add(collection: string, data: object): void {
    this.set(collection, `${++this.lastId}`, data);
  }

  set(collection: string, id: string, data: object): void {
    const documents = this.collections.get(collection) ?? new Map<string, object>();
    this.collections.set(collection, documents.set(id, data));
    this.added.emit(collection, { id, data });
  }

  delete(collection: string, id: string): void {
    this.collections.get(collection)?.delete(id);
  }

  /** Answers how to stop. */
  onAdded(collection: string, listener: (document: StoredDocument) => void): () => void {
    this.added.on(collection, listener);
    return () => this.added.off(collection, listener);
  }
}

export const documents = regionData(({ country }) => {
  const stored = new Documents();
  // A join code that begins unlike the others of its region.
  if (country === 'INTL') stored.add('JoinCodeCountry', { code: 'HARBOUR', country });
  return stored;
});
