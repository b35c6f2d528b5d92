/*
 * Streams added documents as lines of JSON, each of which names its listener by position. Joining,
 * losing the connection and reaching its end all go through `reopen`, which drops the current
 * connection and schedules a new read. When the last listener leaves, the connection and any
 * pending read are cancelled.
 */
import { Observable, type Subscriber } from 'rxjs';
import type { DocumentWatch, WatchUpdate } from '#domain/documents/document-watch.ts';
import type { StoredDocument } from './documents.ts';

const LONGEST_PAUSE = 15_000;

interface Listener {
  readonly collection: string;
  readonly subscriber: Subscriber<StoredDocument>;
  /**
   * Undefined until the first update arrives. It is sent with each new connection as the point to
   * continue from.
   */
  after?: number;
}

type Connect = (watches: readonly DocumentWatch[], signal: AbortSignal) => Promise<Response>;

/**
 * Serves all listeners of a page over one connection, which is opened anew when a listener joins or when it
 * breaks. Each listener continues after the last version it has seen, so nothing is lost or repeated.
 */
export class DocumentStream {
  private readonly connect: Connect;
  private readonly listeners = new Set<Listener>();
  private connection: AbortController | undefined;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private failures = 0;

  constructor(connect: Connect) {
    this.connect = connect;
  }

  added(collection: string): Observable<StoredDocument> {
    return new Observable(subscriber => {
      const listener = { collection, subscriber };
      this.listeners.add(listener);
      // Listeners that join in the same task share one connection, because each call clears the
      // timer of the one before.
      this.reopen(0);
      return () => {
        this.listeners.delete(listener);
        if (!this.listeners.size) this.close();
      };
    });
  }

  private close(): void {
    clearTimeout(this.timer);
    this.connection?.abort();
  }

  private reopen(pause: number): void {
    this.close();
    this.timer = setTimeout(() => void this.read(), pause);
  }

  private async read(): Promise<void> {
    // Each read keeps its own signal, so a replaced read can tell that it is outdated and neither
    // delivers nor reopens.
    const { signal } = (this.connection = new AbortController());
    // `update.watch` is an index into this copy. The set itself may shrink while the stream runs,
    // which would shift the positions.
    const listeners = [...this.listeners];
    try {
      const watches = listeners.map(({ collection, after }) => ({ collection, after }));
      for await (const line of linesOf(await this.connect(watches, signal))) {
        if (signal.aborted) return;
        this.failures = 0;
        const update = JSON.parse(line) as WatchUpdate;
        deliver(listeners[update.watch]!, update);
      }
    } catch {
      // A lost connection doesn't end the listeners: the stream is opened again below.
    }
    // The pauses grow from 100 to 400, 1600 and 6400 ms, then stay at 15000. Any received line
    // resets the count.
    if (!signal.aborted) this.reopen(Math.min(100 * 4 ** this.failures++, LONGEST_PAUSE));
  }
}

function deliver(listener: Listener, update: WatchUpdate): void {
  if ('isRefused' in update) {
    // The error ends the subscription, whose teardown removes the listener, so later connections
    // don't ask for it again.
    listener.subscriber.error(new Error(`No access to ${listener.collection}`));
    return;
  }
  // Must be read before `after` is set. The first update holds the existing documents, and even an
  // empty one makes later documents new.
  const isNew = listener.after !== undefined;
  listener.after = update.version;
  for (const document of update.documents) listener.subscriber.next({ ...document, isNew });
}

async function* linesOf({ body }: Response): AsyncGenerator<string> {
  const reader = body!.getReader();
  const decoder = new TextDecoder();
  let rest = '';
  for (let chunk = await reader.read(); !chunk.done; chunk = await reader.read()) {
    // A chunk can end inside a line or a character. The decoder keeps the partial character, and
    // `rest` keeps the partial line for the next chunk.
    const lines = (rest + decoder.decode(chunk.value, { stream: true })).split('\n');
    rest = lines.pop()!;
    yield* lines;
  }
}
