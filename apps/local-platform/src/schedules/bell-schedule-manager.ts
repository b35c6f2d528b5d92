/*
 * Serves a school's bell schedules from its shared timetable and applies changes to it. A change
 * looks up its records and runs its refusals before it assigns a new `data.bellSchedules`, so a
 * refused call leaves the list as it was. Replies with schedules pass through `withTerms`, which
 * adds term titles that are not stored.
 */
import { create } from '@bufbuild/protobuf';
import { Code } from '@connectrpc/connect';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { applyOverride, isWeekdayName } from '#domain/schedule/schedule-of-day.ts';
import { clashingDays } from '#domain/schedule/clashing-days.ts';
import { termContains } from '#domain/schedule/term-dates.ts';
import { type BellSchedule, BellScheduleSchema, TermSchema } from '#generated/bell_schedule';
import type { Period } from '#generated/period';
import { BellScheduleManager } from '#generated/services/bell_schedule_manager';
import { platformService } from '../platform-service.ts';
import {
  bellScheduleDeleted,
  findById,
  refuseIf,
  storedSchedules,
  timetable,
} from './timetable.ts';

const MANAGE = [Permission.BELL_SCHEDULE_MANAGE] as const;

const access = {
  getBellSchedule: 'signed in',
  getBellSchedules: 'signed in',
  upsertBellSchedule: MANAGE,
  deleteBellSchedule: MANAGE,
  overrideBellScheduleForDate: MANAGE,
} as const;

const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;

/**
 * Comparing the times as text works because `TIME` demands two-digit hours: "09:00" sorts before
 * "10:00", but "9:00" would sort after it. A period that ends when it starts, or runs past
 * midnight, is invalid.
 */
const isValidPeriod = ({ shortCode, periodName, startTime, endTime }: Period) =>
  !!shortCode && !!periodName && TIME.test(startTime) && TIME.test(endTime) && startTime < endTime;

export const bellScheduleManager = platformService(BellScheduleManager, access, school => {
  const data = timetable(school);
  // Looks the titles up on each read, so a renamed term shows at once. A term ID without a term
  // would make the whole read fail with NotFound.
  const withTerms = (schedule: BellSchedule): BellSchedule => ({
    ...schedule,
    terms: schedule.termIds.map(id =>
      create(TermSchema, { id, title: findById(data.terms, id).title }),
    ),
  });

  return {
    getBellSchedule: ({ id }) => ({
      bellSchedule: withTerms(findById(storedSchedules(school), id)),
    }),

    getBellSchedules: ({ includeNoSchedule }) => ({
      bellSchedule: (includeNoSchedule ? data.bellSchedules : storedSchedules(school)).map(
        withTerms,
      ),
    }),

    upsertBellSchedule({ bellSchedule: sent = create(BellScheduleSchema) }) {
      // ID 0 means a new schedule. "No schedule" is not among the stored ones, so nobody can edit
      // it here.
      const before = sent.id ? findById(storedSchedules(school), sent.id) : undefined;
      const termIds = [...new Set(sent.termIds)].map(id => findById(data.terms, id).id);
      const days = [...new Set(sent.days)];
      // Compares by identity, so that an edited schedule does not clash with its own earlier
      // state.
      const others = data.bellSchedules.filter(one => one !== before);
      refuseIf(!sent.name.trim(), 'A schedule needs a name');
      refuseIf(!days.length || !days.every(isWeekdayName), 'A schedule needs weekdays');
      refuseIf(!sent.periods.length || !sent.periods.every(isValidPeriod), 'Invalid periods');
      refuseIf(
        clashingDays({ days, termIds }, others).length > 0,
        'Another schedule has one of these weekdays',
        Code.FailedPrecondition,
      );

      // IDs come from the counter that terms share, which starts at 100. The first new schedule
      // gets 101, and its first period without an ID gets 102.
      const saved = create(BellScheduleSchema, {
        id: before?.id ?? ++data.lastId,
        name: sent.name.trim(),
        days,
        termIds,
        periods: sent.periods.map(period => ({ ...period, id: period.id || ++data.lastId })),
        // Only the calendar can change the dates. Those in the editor's request may be out of date.
        overrideDates: before?.overrideDates ?? [],
      });
      data.bellSchedules = before
        ? data.bellSchedules.map(one => (one === before ? saved : one))
        : [...others, saved];
      return { bellSchedule: withTerms(saved) };
    },

    deleteBellSchedule({ id }) {
      const deleted = findById(storedSchedules(school), id);
      data.bellSchedules = data.bellSchedules.filter(one => one !== deleted);
      // Emitted after the removal, so listeners that read the timetable no longer find the
      // schedule.
      bellScheduleDeleted.emit(school, deleted);
      return {};
    },

    overrideBellScheduleForDate({ id, date: day, termId, isOverride }) {
      // Searches the full list, because "No schedule" is a valid choice for a date.
      findById(data.bellSchedules, id);
      const term = findById(data.terms, termId);
      const date = day && fromDate(day);
      refuseIf(!date || !termContains(term, date), 'The date is not in the term');
      // Needs all schedules, since giving a date to one can take it from another.
      data.bellSchedules = applyOverride(data.bellSchedules, {
        id,
        date: date!,
        termId,
        isOverride,
      });
      return {};
    },
  };
});
