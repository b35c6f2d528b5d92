/*
 * Streams the caller's events as the difference from an earlier answer. It looks up the snapshot
 * behind the token, compares it with what the caller's feed holds now, and sends changed events,
 * then removals, then a new token. The new snapshot is the basis for the next request.
 */
import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { EventCollection } from '#generated/services/event_collection';
import { callerOf } from '../caller.ts';
import { feedSource } from '../content/content-feed.ts';
import { plainText } from '../content/plain-text.ts';
import { platformService } from '../platform-service.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { eventKind } from './event-kind.ts';

/**
 * Both what is sent and what is compared: a further field would also need a place in `isSame`.
 */
interface Entry {
  readonly contentHash: string;
  readonly name: string;
  readonly contextHash: string;
}

/** The events that the holder of each token has received, by content hash. */
const snapshots = schoolData(() => new Map<string, ReadonlyMap<string, Entry>>());

function collectionOf(school: School, caller: Person): Map<string, Entry> {
  const entries = feedSource(school)
    .find(caller)
    .flatMap(({ content, contextHash }): Entry[] =>
      eventKind.is(content)
        ? [{ contentHash: content.hash, name: plainText(content.data.info.title), contextHash }]
        : [],
    );
  // If an event is in the feed more than once, its last placement wins.
  return new Map(entries.map(one => [one.contentHash, one]));
}

export const eventCollection = platformService(
  EventCollection,
  { getEventCollection: 'signed in' },
  school => ({
    /** With a token, returns only the changes since the answer that contained the token. */
    // eslint-disable-next-line @typescript-eslint/require-await -- what answers in pieces has to be async
    async *getEventCollection({ token }, context) {
      // Without a token, everything counts as new. An unknown token gives undefined and ends in
      // the error below.
      const known = token ? snapshots(school).get(token) : new Map<string, Entry>();
      if (!known) throw new ConnectError('This token has expired', Code.OutOfRange);
      const current = collectionOf(school, callerOf(context));
      for (const event of current.values()) {
        const before = known.get(event.contentHash);
        // For a new event `before` is undefined, so the names differ and it is sent.
        const isSame = before?.name === event.name && before.contextHash === event.contextHash;
        if (!isSame) yield { event };
      }
      for (const hash of known.keys()) if (!current.has(hash)) yield { removeEvent: hash };
      const next = randomUUID();
      snapshots(school).set(next, current);
      // The token comes last, so a client that loses the stream midway still has its old token and
      // can ask again.
      yield { token: next };
    },
  }),
);
