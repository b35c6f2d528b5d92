import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { answerCalls } from '#local-platform/events/event-calls.ts';
import { eventCollection } from '#local-platform/events/event-collection.ts';
import type { EventData } from '#local-platform/events/event-data.ts';
import '#local-platform/events/seed-events.ts';
import { contentStore, remove } from '#local-platform/content/content-store.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { EventContentService } from './event-content-service.ts';
import { EventsFacade } from './events-facade.ts';

const EVENT = 'field-day';
const THEO = 'theo-lindqvist';
const start = () => contentSession(THEO, [answerCalls, eventCollection]);
/** A card that was loaded before the answer, and one that was loaded after it. */
const OLD_CARD = { eventStatus: 'INVITED', goingCount: 4 };
const NEW_CARD = { eventStatus: 'GOING', goingCount: 5 };

it('counts an answer once on cards from before and after it, and ends quick taps as the last one', async () => {
  const { school, calls } = await start();
  const events = TestBed.inject(EventContentService);
  const status = () => events.statusOf(EVENT, OLD_CARD.eventStatus);
  const taps = (['GOING', 'NOT_GOING', 'GOING'] as const).map(one =>
    events.setStatus(EVENT, one, 1),
  );
  expect(status()).toBe('GOING');
  await Promise.all(taps);

  expect([OLD_CARD, NEW_CARD].map(card => events.goingCountOf(EVENT, card))).toEqual([5, 5]);
  expect(calls.filter(name => name === 'checkInToEvent')).toHaveLength(1);
  const { people } = contentStore(school).placements.get(EVENT)!.content.data as EventData;
  expect(people.get(THEO)).toMatchObject({ answer: 'GOING' });
  // Somebody has checked the person in at the door meanwhile.
  expect(events.statusOf(EVENT, 'CHECKED_IN')).toBe('CHECKED_IN');
});

it('takes a refused answer back with one message', async () => {
  const { failing, notices, signIn } = await start();
  const events = TestBed.inject(EventContentService);
  await events.setStatus(EVENT, 'INTERESTED', 1);
  failing.add('checkInToEvent');
  await events.setStatus(EVENT, 'GOING', 1);
  expect(events.statusOf(EVENT)).toBe('INTERESTED');
  expect(notices()).toEqual([expect.stringMatching(/^Oops! There was an error/)]);

  await signIn('amara-okonkwo');
  expect(events.statusOf(EVENT)).toBe('NONE');
});

it("shows an answer from another device with the event's page, but not over a newer one", async () => {
  const { school } = await start();
  const events = TestBed.inject(EventContentService);
  const { people } = contentStore(school).placements.get(EVENT)!.content.data as EventData;
  const status = () => events.statusOf(EVENT, OLD_CARD.eventStatus);
  await events.setStatus(EVENT, 'GOING', 1);
  people.set(THEO, { answer: 'NOT_GOING' });
  const load = events.loadCurrent(EVENT);
  await events.setStatus(EVENT, 'INTERESTED', 1);
  await load;
  expect(status()).toBe('INTERESTED');

  people.set(THEO, { answer: 'NOT_GOING' });
  await events.loadCurrent(EVENT);
  expect(status()).toBe('NOT_GOING');
});

it('keeps the collection of each person, and fetches only what has changed', async () => {
  const { school, calls, failing, signIn } = await start();
  const facade = TestBed.inject(EventsFacade);
  const found = () => facade.fetchEventByContextHash(EVENT);
  // Simultaneous lookups share one fetch.
  expect(await Promise.all([found(), found()])).toEqual(
    Array(2).fill({ hash: `${EVENT}-content`, contextHash: EVENT, contentTagTitle: 'Field day' }),
  );
  const count = facade.getAllEvents().length;
  expect(calls.filter(name => name === 'getEventCollection')).toHaveLength(1);

  await signIn('helen-marchetti');
  expect(facade.getAllEvents()).toEqual([]);
  await found();
  expect(facade.getAllEvents().length).not.toBe(count);

  remove(school, contentStore(school).placements.get(EVENT)!, { hash: THEO });
  TestBed.inject(ContentEvents).emitPostCreateSuccess({ typeString: 'event' });
  await vi.waitFor(async () => expect(await found()).toBeUndefined());
  failing.add('getEventCollection');
  await expect(facade.fetchEventCollectionIfNeeded(true)).rejects.toThrow();
  expect(facade.getAllEvents()).not.toEqual([]);
});
