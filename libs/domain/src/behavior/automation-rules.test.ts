/*
 * Checks at which counts a step fires and in which span of time a scheduled reset falls due.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { AutomationActionSchema } from '#generated/automation';
import { resetsBetween, stepFiresAt } from './automation-rules.ts';

/**
 * Fires at every second behavior once the threshold is reached.
 */
const everySecond = { repeatStep: true, repeatEvery: { value: 2 } };

it.each([
  ['once', {}, [3]],
  ['once while its repetition is off', { ...everySecond, repeatStep: false }, [3]],
  ['without end', everySecond, [3, 5, 7, 9]],
  [
    'for a number of occurrences',
    { ...everySecond, AFTER: { case: 'additionalBehaviors', value: { value: 2 } } } as const,
    [3, 5],
  ],
])('a step fires %s', (_, fields, counts) => {
  const step = create(AutomationActionSchema, { threshold: 3, ...fields });
  // Tries the counts 0 to 9, so the endless case stops at 9 only because 11 lies outside the
  // range.
  expect([...Array(10).keys()].filter(count => stepFiresAt(step, count))).toEqual(counts);
});

// Months count from 0, so 4 is May. The span starts on Tuesday, 12 May 2026, which makes Sunday
// the 17th the weekly reset.
it.each([
  ['DAILY', '', new Date(2026, 4, 13)],
  ['WEEKLY', '', new Date(2026, 4, 17)],
  ['MONTHLY', '', new Date(2026, 5, 1)],
  ['CUSTOM', '2026-05-20', new Date(2026, 4, 20, 14, 30)],
])('%s resets at its time and not before or again', (frequency, date, due) => {
  const entry = { frequency, date, time: '14:30' };
  const since = new Date(2026, 4, 12, 10);
  expect(resetsBetween(entry, since, new Date(+due - 1))).toBe(false);
  expect(resetsBetween(entry, since, due)).toBe(true);
  // A span that starts at the reset itself leaves it out, so two adjoining spans don't both report
  // it.
  expect(resetsBetween(entry, due, new Date(+due + 1000))).toBe(false);
});
