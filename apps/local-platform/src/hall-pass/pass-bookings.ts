import { max } from 'date-fns/max';
import { startOfDay } from 'date-fns/startOfDay';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { clock } from '../clock.ts';
import type { School } from '../school.ts';
import { type StoredPass, hallPasses, isTakenBack, typeOf } from './hall-passes.ts';

/** A pass or an open request, with the time for which its student is expected to be out. */
export interface Booking {
  readonly pass: StoredPass;
  readonly studentHash: string;
  readonly start: Date;
  readonly end: Date;
  readonly ignoresLimits: boolean;
}

/** Returns the passes and open requests that end on this day or later. */
export function bookingsSince(school: School, day: Date): Booking[] {
  const dayStart = startOfDay(day);
  return hallPasses(school)
    .passes.filter(
      pass =>
        !pass.deniedTime &&
        pass.endedTime &&
        fromDateTime(pass.endedTime) >= dayStart &&
        !isTakenBack(pass),
    )
    .map(pass => toBooking(school, pass));
}

/**
 * Returns those that start before this one. Of two students who are to be kept apart since their passes
 * were planned, the first one leaves, and the other one is refused.
 */
export const bookingsBefore = ({ pass, start }: Booking, bookings: readonly Booking[]): Booking[] =>
  bookings.filter(
    other => other.start < start || (+other.start === +start && other.pass.id < pass.id),
  );

export function toBooking(school: School, pass: StoredPass): Booking {
  const justAfterNow = new Date(clock.now().getTime() + 1000);
  const end = fromDateTime(pass.endedTime!);
  // For a later start, assume that students who are out now will return on time.
  const expectedEnd = max([fromDateTime(pass.expiredDateTime!), justAfterNow]);
  return {
    pass,
    studentHash: pass.recipientPersonView!.personHash,
    start: fromDateTime(pass.startDateTime!),
    end: end < expectedEnd && pass.approvalDate ? end : expectedEnd,
    ignoresLimits: !!typeOf(school, pass)?.ignoreLimits,
  };
}
