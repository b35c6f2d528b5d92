/*
 * Keeps the date ranges of each school in memory and offers calls to read, add, change, delete and
 * switch them. Viewing and managing need different permissions. All calls work on the same list
 * and look ranges up with one function, which throws for an unknown id. Ranges from a request pass
 * one check before they are stored.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { startOfMonth } from 'date-fns/startOfMonth';
import { subMonths } from 'date-fns/subMonths';
import { subWeeks } from 'date-fns/subWeeks';
import { fromDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { type DateRangePreset, DateRangePresetSchema } from '#generated/date_range_preset';
import { DateRangePresets } from '#generated/services/date_range_presets';
import { clock } from '../clock.ts';
import { platformService } from '../platform-service.ts';
import { schoolData } from '../school.ts';

const viewers = [Permission.DATE_RANGE_PRESETS_VIEW] as const;
const managers = [Permission.DATE_RANGE_PRESETS_MANAGE] as const;
const access = {
  getDateRangePreset: viewers,
  getDateRangePresets: viewers,
  createDateRangePreset: managers,
  updateDateRangePreset: managers,
  deleteDateRangePreset: managers,
  toggleDateRangePresetActive: managers,
};

/**
 * A new school starts with an empty list, others with ranges relative to their seeding. If that
 * was on 12 May, the semester starts on 1 February.
 */
const presetsOf = schoolData(({ isNew, seededAt }) => {
  const weeksAgo = (weeks: number) => toDateTime(subWeeks(seededAt, weeks));
  const seeded = [
    { id: 1, active: true, startDate: weeksAgo(6), endDate: weeksAgo(4) },
    {
      id: 2,
      name: 'This semester',
      active: true,
      startDate: toDateTime(startOfMonth(subMonths(seededAt, 3))),
      endDateIsCurrentDay: true,
    },
    { id: 3, name: 'Testing weeks', startDate: weeksAgo(12), endDate: weeksAgo(10) },
  ];
  const presets = (isNew ? [] : seeded).map(preset => create(DateRangePresetSchema, preset));
  // This works because the seeded ids run from 1 without gaps. The last id is 3 then, or 0 for a
  // new school.
  return { presets, lastId: presets.length };
});

/** The date ranges that a school has added to the built-in ones. */
export const dateRangePresets = platformService(DateRangePresets, access, school => {
  const data = presetsOf(school);
  // Returns the stored record itself and not a copy, so callers change the list's data through it.
  const find = (id: number) => {
    const preset = data.presets.find(one => one.id === id);
    if (preset) return preset;
    throw new ConnectError('There is no such date range', Code.NotFound);
  };

  return {
    getDateRangePreset: ({ id }) => ({ dateRangePreset: find(id) }),

    getDateRangePresets: ({ onlyActive }) => ({
      dateRangePresets: data.presets.filter(({ active }) => active || !onlyActive),
    }),

    createDateRangePreset({ dateRangePreset }) {
      // The check runs before the id is raised, so a refused range uses none up. Ids aren't
      // reused: after 4 is created and deleted, the next is 5.
      const created = { ...checked(dateRangePreset), id: ++data.lastId, active: true };
      data.presets.push(created);
      return { dateRangePreset: created };
    },

    // The lookup comes first, so an unknown id is reported before wrong dates. A missing range is
    // looked up as 0, which no range has.
    updateDateRangePreset: ({ dateRangePreset }) => ({
      dateRangePreset: Object.assign(find(dateRangePreset?.id ?? 0), checked(dateRangePreset)),
    }),

    deleteDateRangePreset({ id }) {
      // If the lookup didn't throw, an unknown id would give the index -1, and splice would remove
      // the last range.
      data.presets.splice(data.presets.indexOf(find(id)), 1);
      return {};
    },

    toggleDateRangePresetActive({ id }) {
      const preset = find(id);
      preset.active = !preset.active;
      return {};
    },
  };
});

function checked(preset: DateRangePreset | undefined): DateRangePreset {
  const { startDate, endDate, endDateIsCurrentDay } = preset ?? {};
  // The current day takes precedence over a given end date. It is resolved only for this check;
  // the flag itself is what gets stored.
  const end = endDateIsCurrentDay ? clock.now() : endDate && fromDate(endDate);
  // Start and end may be equal, so 4 May to 4 May is accepted.
  if (preset && startDate && end && fromDate(startDate) <= end) return preset;
  throw new ConnectError('A date range needs a start, and an end after it', Code.InvalidArgument);
}
