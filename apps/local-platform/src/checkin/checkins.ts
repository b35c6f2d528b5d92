/*
 * Holds the check-ins of a school in a map by ID and fills it with generated records for today and
 * up to twenty school days before it. The seeding draws people, times and staff from one random
 * sequence seeded with the school's name, so an added or removed draw shifts those that follow.
 * Readers get the stored objects themselves, not copies, and corrections change them in place. A
 * deleted person's check-ins are dropped through an event.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { endOfDay } from 'date-fns/endOfDay';
import { startOfDay } from 'date-fns/startOfDay';
import type { Counter } from '../behaviors/automations.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import { personDeleted } from '../people/people-events.ts';
import { matchesRestriction } from '../restriction/matches-restriction.ts';
import type { currentClass } from '../schedules/sections.ts';
import { type School, schoolData } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { pastSchoolDays } from '../seed/past-school-days.ts';
import { seedReasons } from './reasons.ts';

/**
 * Fields without `readonly` may change after the check-in: a correction assigns `reasonId`,
 * `time`, `currentClass` and `manuallyUpdatedAt` on the shared object.
 */
export interface StoredCheckin {
  readonly id: number;
  reasonId: number;
  readonly personHash: string;
  readonly byHash: string;
  time: Date;
  readonly note: string;
  readonly isKiosk: boolean;
  readonly isTardy: boolean;
  /** The class or user list from which the person was picked. */
  readonly listId?: number;
  currentClass?: ReturnType<typeof currentClass>;
  checkout?: { readonly time: Date; readonly byHash: string; readonly note: string };
  manuallyUpdatedAt?: Date;
  /** The counters of the automations that have counted it. */
  countedBy?: readonly Counter[];
}

const SEEDED_DAYS = 20;
const SCHOOL_STARTS = 8 * 60;
const SCHOOL_MINUTES = 7 * 60;

export const isStudent = ({ role }: { readonly role: string }): boolean =>
  role === 'STUDENT' || role === 'STUDENT_LEADER';

/** Every check-in that is not archived, by ID. */
export const checkins = schoolData(school => {
  // Seeded IDs run from 1 without gaps, so the number of records is also the highest ID in use.
  const seeded = seedCheckins(school);
  return { byId: new Map(seeded.map(record => [record.id, record])), lastId: seeded.length };
});

export function checkinsOn(school: School, day: Date, reasonId: number): StoredCheckin[] {
  // Both bounds are inclusive, because `endOfDay` is the last millisecond of the day.
  const [from, until] = [startOfDay(day).getTime(), endOfDay(day).getTime()];
  const found: StoredCheckin[] = [];
  // Every check-in searches the others, so don't copy them all.
  for (const record of checkins(school).byId.values()) {
    if (record.reasonId !== reasonId) continue;
    const time = record.time.getTime();
    if (time >= from && time <= until) found.push(record);
  }
  return found;
}

personDeleted.on((school, { hash }) => {
  const { byId } = checkins(school);
  // A Map allows deletion of the current entry while it is being iterated, so no copy is needed.
  for (const { id, personHash } of byId.values()) if (personHash === hash) byId.delete(id);
});

function seedCheckins(school: School): StoredCheckin[] {
  const random = createRandom(`${school.seededName} check-ins`);
  const now = school.seededAt;
  const people = peopleAtStart(school);
  const teachers = people.filter(({ role }) => role === 'TEACHER');
  const kiosk = people.find(({ role }) => role === 'KIOSK');
  // Without a teacher there would be nobody to pick for `byHash` when no kiosk is used.
  if (school.isNew || !teachers.length) return [];

  const today = startOfDay(now);
  // With 30 past days the list has 31 entries, of which the last 21 stay: 20 past days and today.
  const days = [...pastSchoolDays(school).map(({ date }) => date), today].slice(-SEEDED_DAYS - 1);
  // Today's check-ins are in the hours before the start of the platform, so there are some at any
  // time of day.
  const minutesToday = Math.floor((+now - +today) / 60_000);
  // Compares object identity, which works because `days` contains this very `today` object. At
  // 00:30 `minutesToday` is 30, so at most 30 minutes are subtracted and the time can't slip into
  // yesterday. Other days get a time from 08:00 to 14:59.
  const timeOn = (day: Date) =>
    day === today
      ? addMinutes(now, -random.below(Math.min(minutesToday, 120) + 1))
      : addMinutes(day, SCHOOL_STARTS + random.below(SCHOOL_MINUTES));

  const records: StoredCheckin[] = [];
  for (const reason of seedReasons(school)) {
    if (!reason.active || reason.restrictedCheckinReasonId) continue;
    const admitted = (reason.roles.length ? people : people.filter(isStudent)).filter(person =>
      matchesRestriction(school, person, reason.restriction),
    );
    // With 40 people admitted, 24 are usual for a reason that shows absentees and 1 for another.
    // Up to 5 more are drawn each day.
    const usual = Math.ceil(admitted.length * (reason.showAbsentees ? 0.6 : 0.02));
    for (const day of admitted.length ? days : []) {
      const came = Array.from({ length: usual + random.below(6) }, () => random.pick(admitted));
      // The same person can be drawn twice. The set leaves one check-in per person, reason and
      // day.
      for (const person of new Set(came)) {
        const time = timeOn(day);
        const byKiosk = reason.availableInKiosk && random.below(2) ? kiosk : undefined;
        const byHash = (byKiosk ?? random.pick(teachers)).hash;
        // A stay lasts 10 to 44 minutes. If it would end after `now`, the record gets no checkout
        // and the person is still checked in.
        const left = addMinutes(time, 10 + random.below(35));
        records.push({
          id: records.length + 1,
          reasonId: reason.id,
          personHash: person.hash,
          byHash,
          time,
          note: !byKiosk && !random.below(12) ? 'Brought a note from home' : '',
          isKiosk: !!byKiosk,
          isTardy: false,
          ...(reason.allowCheckout && left < now && { checkout: { time: left, byHash, note: '' } }),
          ...(left < now && !random.below(40) && { manuallyUpdatedAt: left }),
        });
      }
    }
  }
  return records;
}
