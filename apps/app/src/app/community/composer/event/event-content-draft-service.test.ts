import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { eventAuthoring } from '#local-platform/events/event-authoring.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { EventContentDraftService } from './event-content-draft-service.ts';
import { NEW_DAY, withAllDay } from './event-day.ts';

it.each([
  ['another day was being moved', [1, 2], [1, 5, 3]],
  ['the only day was being moved', [1], [5, 3]],
])('keeps a day that somebody has added while %s', async (_, dates, expected) => {
  await contentSession('helen-marchetti', [eventAuthoring]);
  const events = TestBed.inject(EventContentDraftService);
  const on = (day: number) => ({ allDay: false, start: new Date(2030, 4, day, 9), end: null });
  const day = (date: number) => ({ ...on(date), contentId: 0 });
  const draft = { ...events.createEmptyDraft(), title: 'Workshop', days: dates.map(day) };
  const { contentHash } = await events.submitNew(draft);
  const opened = await events.load(contentHash);
  const save = async (days: typeof opened.days) =>
    events.submitUpdate(contentHash, { days }, await events.load(contentHash));

  await save([...opened.days, day(3)]);
  await save(opened.days.with(-1, { ...opened.days.at(-1)!, ...on(5) }));
  const { days } = await events.load(contentHash);
  expect(days.map(({ start }) => start!.getDate())).toEqual(expected);
});

it('adds a new day once if the answer to the first attempt was lost', async () => {
  await contentSession('helen-marchetti', [eventAuthoring]);
  const events = TestBed.inject(EventContentDraftService);
  const on = (day: number) => ({ ...NEW_DAY, start: new Date(2030, 4, day, 9) });
  const draft = { ...events.createEmptyDraft(), title: 'Workshop', days: [on(1)] };
  const { contentHash } = await events.submitNew(draft);
  const days = [...(await events.load(contentHash)).days, withAllDay(on(3), true)];
  const save = async () =>
    events.submitUpdate(contentHash, { days }, await events.load(contentHash));
  await save();
  await save();
  expect((await events.load(contentHash)).days).toHaveLength(2);
});
