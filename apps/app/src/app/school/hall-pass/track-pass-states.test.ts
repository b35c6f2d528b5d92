/*
 * Moves a clock signal past the start, expiry and end of two passes and checks both the states and
 * the identity of the rows, since unchanged rows must stay the same objects.
 */
import { signal } from '@angular/core';
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassWithTypeSchema } from '#generated/hall_pass';
import { trackPassStates } from './track-pass-states.ts';

/**
 * Months count from 0, so 4 is May; `at(5, 1)` is 10:05:01.
 */
const at = (minute: number, second = 0) => new Date(2026, 4, 12, 10, minute, second);

/**
 * The arguments are minutes after 10:00, so `pass(0, 5, 9)` starts at 10:00, expires at 10:05 and
 * ends at 10:09.
 */
function pass(start: number, expiry: number, end: number) {
  const hallPass = {
    approvalDate: toDateTime(at(0)),
    startDateTime: toDateTime(at(start)),
    expiredDateTime: toDateTime(at(expiry)),
    endedTime: toDateTime(at(end)),
  };
  return create(HallPassWithTypeSchema, { hallPass });
}

it('replaces only the row whose state the clock changes', () => {
  const now = signal(at(1));
  const rows = trackPassStates(signal([pass(0, 5, 9), pass(7, 20, 30)]), now);
  // The comma expression sets the clock first and then reads the rows for that time.
  const statesAt = (time: Date) => (now.set(time), rows().map(({ status }) => status.state));
  const first = rows();

  // The backend may leave out the recipient.
  expect(first[0]!.recipientPersonView.displayName).toBe('');
  expect(statesAt(at(5))).toEqual(['Active', 'Scheduled']);
  // No state has changed by 10:05:00, so even the array is the same. A pass becomes overdue only
  // one second after its expiry.
  expect(rows()).toBe(first);
  expect(statesAt(at(5, 1))).toEqual(['Overdue', 'Scheduled']);
  expect(rows()[1]).toBe(first[1]);
  expect(statesAt(at(7))).toEqual(['Overdue', 'Active']);
  expect(statesAt(at(9))).toEqual(['Ended', 'Active']);
  // Somebody sets the device's clock.
  expect(statesAt(at(1))).toEqual(['Active', 'Scheduled']);
});
