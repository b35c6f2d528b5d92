/*
 * Checks the short role names and the last-login wording against fixed inputs. The clock and the
 * time zone are both set by the test, so the results don't depend on the machine or the day.
 */
import { expect, it, vi } from 'vitest';
import { create } from '@bufbuild/protobuf';
import { DateSchema } from '#generated/common';
import { lastLoginFormat, roleInitial } from './person-row-texts.ts';

// 'Super Admin' keeps its space because a space equals its own upper case. 'teacher' has no
// capital, so its first letter is raised.
it.each([
  ['Member', 'Mem'],
  ['Super Admin', 'S A'],
  ['Teacher', 'T'],
  ['teacher', 'T'],
  ['', ''],
])('shortens the role "%s" to "%s"', (name, short) => {
  expect(roleInitial(name)).toBe(short);
});

it.each([
  // It is noon in Greenwich.
  ['UTC', '2026-05-12T12:00Z', undefined, '--'],
  ['UTC', '2026-05-12T12:00Z', { year: 2026, month: 5, day: 12 }, 'today'],
  ['UTC', '2026-05-12T12:00Z', { year: 2026, month: 5, day: 11 }, '1 day ago'],
  ['UTC', '2026-05-12T12:00Z', { year: 2026, month: 3, day: 12 }, '2 months ago'],
  // It is Tuesday evening, and Wednesday in UTC.
  ['America/Los_Angeles', '2026-05-13T03:00Z', { year: 2026, month: 5, day: 13 }, 'today'],
  ['America/Los_Angeles', '2026-05-13T03:00Z', { year: 2026, month: 5, day: 12 }, 'today'],
  ['America/Los_Angeles', '2026-05-13T03:00Z', { year: 2026, month: 5, day: 11 }, '1 day ago'],
  // It is Wednesday morning, and still Tuesday in UTC.
  ['Pacific/Auckland', '2026-05-12T20:00Z', { year: 2026, month: 5, day: 12 }, 'today'],
  ['Pacific/Auckland', '2026-05-12T20:00Z', { year: 2026, month: 5, day: 11 }, '1 day ago'],
])('in %s at %s formats a last login on %j as "%s"', (zone, now, date, text) => {
  // The zone must be set before the call, which reads the local calendar day.
  vi.stubEnv('TZ', zone);
  expect(lastLoginFormat(date && create(DateSchema, date), new Date(now))).toBe(text);
});
