import { expect, it } from 'vitest';
import { create } from '@bufbuild/protobuf';
import { DateSchema } from '#generated/common';
import { lastLoginFormat, roleInitial } from './person-row-texts.ts';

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
  [undefined, '--'],
  [{ year: 2026, month: 5, day: 12 }, 'today'],
  [{ year: 2026, month: 5, day: 13 }, 'today'],
  [{ year: 2026, month: 5, day: 11 }, '1 day ago'],
  [{ year: 2026, month: 3, day: 12 }, '2 months ago'],
])('formats a last login on %j as "%s"', (date, text) => {
  const now = new Date('2026-05-12T23:30:00Z');
  expect(lastLoginFormat(date && create(DateSchema, date), now)).toBe(text);
});
