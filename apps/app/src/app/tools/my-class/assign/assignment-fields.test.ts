import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { scheduledStart } from '#app/school/hall-pass/pass-schedule.ts';
import type { MyClassAction } from '../state/my-class-types.ts';
import { createAssignmentFields, scheduledForLater } from './assignment-fields.ts';

const DAY = 86_400_000;

const pass = (value: number, defaultHallPassTime: number) =>
  ({ assignmentType: 'hallpass', value, data: { defaultHallPassTime } }) as MyClassAction;
const consequence = (enableDueDate: boolean) =>
  ({
    assignmentType: 'consequence',
    value: Number(enableDueDate),
    data: { enableDueDate, addNotes: true },
  }) as MyClassAction;

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 11, 23, 20) }));
afterEach(() => void vi.useRealTimers());

function create(first: MyClassAction) {
  const action = signal<MyClassAction | null>(first);
  return TestBed.runInInjectionContext(() => ({ action, ...createAssignmentFields(action) }));
}

it('starts over with each type, but keeps the note', () => {
  const { action, model, reset } = create(pass(1, 15));
  model.update(fields => ({
    ...fields,
    duration: 40,
    notes: { ...fields.notes, hallpass: 'Sheet music' },
  }));
  action.set(pass(2, 0));
  expect(model()).toMatchObject({ duration: 5, notes: { hallpass: 'Sheet music', behavior: '' } });
  reset();
  expect(model().notes.hallpass).toBe('');
});

it('refuses a start in the past, and first suggests one in an hour, also before midnight', () => {
  const { fields, model } = create(pass(1, 15));
  model.update(old => ({ ...old, ...scheduledForLater() }));
  expect(scheduledStart(model())).toEqual(new Date(2026, 4, 12, 0, 20));
  expect(fields().valid()).toBe(true);
  fields.date().value.set(new Date(2026, 4, 11));
  expect(fields().valid()).toBe(false);
});

it('requires a due date only for the consequences that have one', () => {
  const { action, fields, model } = create(consequence(true));
  expect(model().dueDate).toEqual(new Date(2026, 4, 12, 23, 59, 59, 999));
  fields.dueDate().value.set(null);
  expect(fields().valid()).toBe(false);
  action.set(consequence(false));
  expect([model().dueDate, fields().valid()]).toEqual([null, true]);
});

it('refuses dates that have passed while the page stayed open', () => {
  const { action, fields, model } = create(consequence(true));
  vi.advanceTimersByTime(2 * DAY);
  expect(fields.dueDate().valid()).toBe(false);
  action.set(pass(1, 15));
  model.update(old => ({ ...old, ...scheduledForLater() }));
  expect(fields().valid()).toBe(true);
  vi.advanceTimersByTime(DAY);
  expect(fields().valid()).toBe(false);
});
