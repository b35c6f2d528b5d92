/*
 * Tests the document service from the client's side: `LocalDocuments` talks to a platform that is
 * started anew for each test. `signIn` creates a client for a person, and `listen` records what a
 * subscription hears and registers its end in `stops`. Events are sent directly through the
 * notification functions, and `clock` is advanced where a token or a message has to expire.
 */
import { fromBinary } from '@bufbuild/protobuf';
import { base64Decode } from '@bufbuild/protobuf/wire';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { NotificationSchema } from '#generated/notification';
import { LocalDocuments } from '#platform/documents/local-documents.ts';
import type { StoredDocument } from '#platform/documents/documents.ts';
import { clock } from '../clock.ts';
import {
  notificationsOf,
  notify,
  push,
  sendRealtimeEvent,
  storeNotification,
} from '../notifications/notify.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import { memberOf } from '../region.ts';
import { issueIdToken } from '../session/issue-id-token.ts';
import { type Platform, startPlatform } from '../start-platform.ts';

const [TEACHER, STUDENT, OTHER_STUDENT] = ['clara-whitlock', 'theo-lindqvist', 'leila-haddad'];
const TOKEN_LIFETIME = 30_000;

let platform: Platform;
let stops: (() => void)[] = [];
// The first start loads all topics of the platform.
beforeEach(async () => {
  platform = await startPlatform(0);
});
afterEach(() => {
  // The subscriptions end before the platform closes, so that no client is still listening to it.
  // The list is then emptied, or the next test would stop them again.
  for (const stop of stops) stop();
  stops = [];
  platform.close();
  vi.restoreAllMocks();
});

/**
 * Looks only in the first region. The hashes used here have to exist there.
 */
const memberFor = (hash: string) => memberOf(platform.regions[0]!, hash)!;
const eventsOf = (hash: string) => `realtime-events/${hash}/events`;
/**
 * Without a school, the event belongs to the one that the person has open. `id` is part of the
 * payload and is what `ids` reads back, not the ID of the document.
 */
const sendEvent = (hash: string, id: number, school = memberFor(hash).school) =>
  sendRealtimeEvent(school, [hash], 'HALL_PASS_ENDED', { id });

/** An empty hash means that nobody is signed in. */
function signIn(hash: string) {
  // Issues a new token at each call, so a client that asks again after the expiry can continue.
  const getIdToken = () =>
    Promise.resolve(hash ? issueIdToken(memberFor(hash), TOKEN_LIFETIME) : '');
  return new LocalDocuments(platform.url, { getIdToken });
}

function listen(documents: LocalDocuments, collection: string) {
  const heard: StoredDocument[] = [];
  const errors: unknown[] = [];
  const subscription = documents.added(collection).subscribe({
    next: document => heard.push(document),
    error: (error: unknown) => errors.push(error),
  });
  stops.push(() => subscription.unsubscribe());
  // Pairs the payload's ID with `isNew`, which is false for events that were there before the
  // listening began.
  const ids = () =>
    heard.map(({ data, isNew }) => [(data as { payload: { id: number } }).payload.id, isNew]);
  return { heard, errors, ids };
}

// Each row has the caller, the attempt in words, the expected status and the attempt itself.
// Nobody signed in means 401, and a person without the right gets 403. Filtering join codes by
// country is refused too, since only a query with a code is open to all.
it.each<[string, string, string, (documents: LocalDocuments) => Promise<unknown>]>([
  ['', 'reads events', '401', documents => documents.list(eventsOf(STUDENT))],
  ['', 'lists join codes', '401', documents => documents.list('JoinCodeCountry')],
  [
    '',
    'finds join codes by country',
    '401',
    documents => documents.list('JoinCodeCountry', { country: 'INTL' }),
  ],
  [TEACHER, 'lists join codes', '403', documents => documents.list('JoinCodeCountry')],
  [STUDENT, 'reads another’s events', '403', documents => documents.list(eventsOf(OTHER_STUDENT))],
  [
    TEACHER,
    'reads another school’s events',
    '403',
    documents => documents.list(eventsOf('vincent-amari')),
  ],
  [
    TEACHER,
    'reads another’s messages',
    '403',
    documents => documents.list(`messaging/${STUDENT}/messages`),
  ],
  [
    TEACHER,
    'deletes another’s message',
    '403',
    documents => documents.delete(`messaging/${STUDENT}/messages/1`),
  ],
  [
    TEACHER,
    'ends another’s presence',
    '403',
    documents => documents.delete(`messaging/${STUDENT}`),
  ],
  [STUDENT, 'forges an own event', '403', documents => documents.set(`${eventsOf(STUDENT)}/1`, {})],
  [STUDENT, 'adds a join code', '403', documents => documents.set('JoinCodeCountry/1', {})],
])('refuses "%s" who %s', async (caller, _, status, attempt) => {
  // `toThrow` looks for the status within the message of the client's error.
  await expect(attempt(signIn(caller))).rejects.toThrow(status);
});

it('looks up one join code for anybody', async () => {
  // The code is stored only in the region INTL, so this also shows that the lookup goes through
  // all regions.
  const found = await signIn('').list('JoinCodeCountry', { code: 'HARBOUR' });
  expect(found).toMatchObject([{ data: { country: 'INTL' } }]);
});

it('refuses one listener, for a person of another school of the district, and serves the rest', async () => {
  const { school } = memberFor('bettina-krause');
  const { people } = school;
  // Found by the visibility rule and not by name, so the test needs at least one person in this
  // school whom the caller may not see.
  const hidden = [...people.values()].find(
    one => !isVisibleTo(school, people.get('bettina-krause')!)(one),
  )!;
  sendEvent('bettina-krause', 1);
  const documents = signIn('bettina-krause');
  const [refused, own] = [hidden.hash, 'bettina-krause'].map(hash =>
    listen(documents, eventsOf(hash)),
  );
  await vi.waitFor(() => expect(own?.heard).toHaveLength(1));
  expect(refused?.errors).toHaveLength(1);
});

it('shares one connection, and loses or repeats nothing when a listener joins or the token expires', async () => {
  // The spy still lets the requests through and only records them.
  const requests = vi.spyOn(globalThis, 'fetch');
  const documents = signIn(TEACHER);
  sendEvent(TEACHER, 1);
  sendEvent(STUDENT, 10);
  const own = listen(documents, eventsOf(TEACHER));
  await vi.waitFor(() => expect(own.heard).toHaveLength(1));

  // Event 2 is sent while the second listener is joining, which is when a change of connection
  // could lose or repeat it.
  const student = listen(documents, eventsOf(STUDENT));
  sendEvent(TEACHER, 2);
  await vi.waitFor(() => expect(student.heard).toHaveLength(1));
  // Replaced connections are aborted, so exactly one request may be left that is not.
  expect(requests.mock.calls.filter(([, init]) => !init?.signal?.aborted)).toHaveLength(1);

  // One second past the lifetime of the token. The next write makes the server notice this and end
  // the stream, so events 11 and 3 have to arrive through a connection with a new token.
  clock.advance(TOKEN_LIFETIME + 1000);
  sendEvent(STUDENT, 11);
  sendEvent(TEACHER, 3);
  await vi.waitFor(() =>
    expect(student.ids()).toEqual([
      [10, false],
      [11, true],
    ]),
  );
  expect(own.ids()).toEqual([
    [1, false],
    [2, true],
    [3, true],
  ]);
});

it('keeps the events of a school from a person who has another one open', async () => {
  const { school: open } = memberFor('robin-vale');
  // Another school of the same person. If there were none, `other` would be undefined, `sendEvent`
  // would fall back to the open school, and the list below would contain both events.
  const other = open.region.schools.find(one => one !== open && one.people.has('robin-vale'));
  sendEvent('robin-vale', 1, other);
  sendEvent('robin-vale', 2, open);
  expect(await signIn('robin-vale').list(eventsOf('robin-vale'))).toMatchObject([
    { data: { payload: { id: 2 } } },
  ]);
});

it('stores a notification once for each person, and pushes it to those who are present', async () => {
  const { school } = memberFor(STUDENT);
  const documents = signIn(STUDENT);
  // Only this student reports to be present. The other one gets the stored notification but no
  // message.
  await documents.set(`messaging/${STUDENT}`, { lastUpdated: 1 });
  const { heard } = listen(documents, `messaging/${STUDENT}/messages`);
  // Has a tag and an entity because the pushed title is plain text, "Q&A at noon", while the
  // stored one keeps its markup.
  const title = '<b>Q&amp;A</b> at noon';
  // The student is named twice, once by hash and once as a person, and must still get one
  // notification.
  notify(school, [STUDENT, OTHER_STUDENT, school.people.get(STUDENT)!], {
    title,
    metadata: { id: 7 },
  });

  await vi.waitFor(() => expect(heard).toHaveLength(1));
  const { notification, data } = heard[0]!.data as {
    notification: object;
    data: Record<string, string>;
  };
  const stored = (hash: string) => notificationsOf(school, hash).filter(one => one.title === title);
  expect(notification).toMatchObject({ title: 'Q&A at noon' });
  // The message carries the whole notification as base64 of its binary form. Comparing it with the
  // full list also proves that only one was stored.
  expect([fromBinary(NotificationSchema, base64Decode(data['notificationMessageB64']!))]).toEqual(
    stored(STUDENT),
  );
  expect(stored(OTHER_STUDENT)).toMatchObject([{ metadata: '{"id":7}', read: false }]);
  expect(await signIn(OTHER_STUDENT).list(`messaging/${OTHER_STUDENT}/messages`)).toEqual([]);
});

it('pushes nothing that is only stored, and drops a message that nobody fetches', async () => {
  const { school } = memberFor(STUDENT);
  const documents = signIn(STUDENT);
  const waiting = () => documents.list(`messaging/${STUDENT}/messages`);
  await documents.set(`messaging/${STUDENT}`, { lastUpdated: 1 });
  storeNotification(school, STUDENT, { title: 'Last week' });
  push(school, [STUDENT], { data: { conversation: '7' } });
  expect(await waiting()).toMatchObject([{ data: { data: { conversation: '7' } } }]);

  // Messages are removed after 60 seconds, so 61 are just enough.
  clock.advance(61_000);
  expect(await waiting()).toEqual([]);
});
