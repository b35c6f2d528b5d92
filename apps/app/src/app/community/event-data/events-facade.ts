import { Service, type Signal, computed, inject } from '@angular/core';
import { filter, lastValueFrom, merge, toArray } from 'rxjs';
import { ContentTypeString } from '#domain/content/content-type-string.ts';
import { isFresh } from '#domain/date/is-fresh.ts';
import type { EventViewMinimal } from '#generated/event_collection';
import { EventCollection } from '#generated/services/event_collection';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import type { MentionSource } from '#app/community/content/content-kind.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { injectSessionKey, sessionSignal } from '#app/session/session-key.ts';

export interface ContentEventMinimal {
  /** The content hash, which identifies the event in mentions and photo tags. */
  readonly hash: string;
  readonly contextHash: string;
  readonly contentTagTitle: string;
}

/**
 * The events and the token for fetching later changes. They are stored together, because a token
 * without its events would lose them.
 */
interface Collection {
  readonly token: string;
  readonly events: readonly ContentEventMinimal[];
}

interface Fetch {
  readonly startedAt: number;
  readonly done: Promise<void>;
}

const FRESH_FOR = 360_000;
const EMPTY: Collection = { token: '', events: [] };

const toContentEventMinimal = (event: EventViewMinimal): ContentEventMinimal => ({
  hash: event.contentHash,
  contextHash: event.contextHash,
  contentTagTitle: event.name,
});

/** The names of all events that the signed-in person can see. They are stored on the device. */
@Service()
export class EventsFacade implements MentionSource {
  private readonly client = grpcClient(EventCollection);
  private readonly failures = inject(FailureService);
  private readonly sessionKey = injectSessionKey();
  private readonly storage = inject(UserStorage);
  private readonly collection = sessionSignal(() => EMPTY);
  private readonly lastFetch = sessionSignal<Fetch | undefined>(() => undefined);

  /** Reading these signals never starts a fetch. */
  readonly getAllEvents = computed(() => this.collection().events);

  constructor() {
    const { onPostCreateSuccess, onPostUpdateSuccess } = inject(ContentEvents);
    merge(onPostCreateSuccess, onPostUpdateSuccess)
      .pipe(filter(({ typeString }) => typeString === ContentTypeString.EVENT))
      .subscribe(() => {
        this.fetchEventCollectionIfNeeded(true).catch(this.failures.report);
      });
  }

  getEventByContentHash(hash: string): Signal<ContentEventMinimal | undefined> {
    return computed(() => this.getAllEvents().find(one => one.hash === hash));
  }

  getEventByContextHash(contextHash: string): Signal<ContentEventMinimal | undefined> {
    return computed(() => this.getAllEvents().find(one => one.contextHash === contextHash));
  }

  async fetchEventByContentHash(hash: string): Promise<ContentEventMinimal | undefined> {
    await this.fetchEventCollectionIfNeeded();
    return this.getEventByContentHash(hash)();
  }

  async fetchEventByContextHash(contextHash: string): Promise<ContentEventMinimal | undefined> {
    await this.fetchEventCollectionIfNeeded();
    return this.getEventByContextHash(contextHash)();
  }

  async findMentions(): Promise<{ hash: string; name: string }[]> {
    await this.fetchEventCollectionIfNeeded();
    return this.getAllEvents().map(({ hash, contentTagTitle: name }) => ({ hash, name }));
  }

  async getMentionName(hash: string): Promise<string | undefined> {
    return (await this.fetchEventByContentHash(hash))?.contentTagTitle;
  }

  /** Fetches the changes, unless that happened within the last six minutes. */
  async fetchEventCollectionIfNeeded(force = false): Promise<void> {
    const last = this.lastFetch();
    if (last && !force && isFresh(last.startedAt, FRESH_FOR)) return last.done;
    // The fetches run one after the other, because each continues where the previous one ended.
    const before = last?.done.catch(() => undefined) ?? Promise.resolve();
    const current: Fetch = { startedAt: Date.now(), done: before.then(() => this.fetch()) };
    this.lastFetch.set(current);
    try {
      await current.done;
    } catch (error) {
      if (this.lastFetch() === current) this.lastFetch.set(undefined);
      throw error;
    }
  }

  private async fetch(): Promise<void> {
    const session = this.sessionKey();
    const storageKey = `EventsCollection ${session}`;
    const isCurrent = () => session === this.sessionKey();
    const known = this.collection().token ? this.collection() : await this.readSaved(storageKey);
    if (isCurrent()) this.collection.set(known);
    try {
      const updated = await this.update(known);
      if (!isCurrent()) return;
      this.collection.set(updated);
      await this.storage.setItem(storageKey, updated);
    } catch (error) {
      // The backend may not accept the stored token any more. Without it, the next fetch loads
      // everything.
      await this.storage.removeItem(storageKey);
      if (isCurrent()) this.collection.update(({ events }) => ({ token: '', events }));
      throw error;
    }
  }

  private async readSaved(storageKey: string): Promise<Collection> {
    return ((await this.storage.getItem(storageKey)) as Collection | null) ?? EMPTY;
  }

  private async update({ token, events }: Collection): Promise<Collection> {
    const answers = await lastValueFrom(this.client.getEventCollection({ token }).pipe(toArray()));
    const byHash = new Map(token ? events.map(one => [one.hash, one]) : []);
    let newToken = token;
    for (const { event, removeEvent, token: next } of answers) {
      if (event) byHash.set(event.contentHash, toContentEventMinimal(event));
      byHash.delete(removeEvent);
      newToken = next || newToken;
    }
    return { token: newToken, events: [...byHash.values()] };
  }
}
