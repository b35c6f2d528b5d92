/*
 * Serves a school's terms and keeps their links to bell schedules in step. The links are stored
 * only as `termIds` on the schedules, so views derive them and changes to a term write them there.
 * Creating and updating share `save`, which finishes all lookups and refusals before it changes
 * terms or schedules.
 */
import { create } from '@bufbuild/protobuf';
import { Code } from '@connectrpc/connect';
import { formatISO } from 'date-fns/formatISO';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { dayNumber, isSyncedTerm, termsOverlap } from '#domain/schedule/term-dates.ts';
import { shareWeekday } from '#domain/schedule/clashing-days.ts';
import type { DateTime } from '#generated/common';
import { TermManager } from '#generated/services/term_manager';
import {
  BellScheduleSchema,
  type Term,
  TermCreateAndUpdateOptionsSchema,
  TermSchema,
} from '#generated/term';
import { platformService } from '../platform-service.ts';
import { sis } from '../rostering/sis.ts';
import { findById, refuseIf, storedSchedules, timetable } from './timetable.ts';

const MANAGE = [Permission.BELL_SCHEDULE_MANAGE] as const;

const access = {
  getTerm: 'signed in',
  getTerms: 'signed in',
  createTerm: MANAGE,
  updateTerm: MANAGE,
  deleteTerm: MANAGE,
  getTermsFromSis: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

const toText = (day: DateTime | undefined) =>
  day ? formatISO(fromDate(day), { representation: 'date' }) : '';

export const termManager = platformService(TermManager, access, school => {
  const data = timetable(school);

  // Returns a copy, so the derived fields never reach the stored term. The linked schedules carry
  // just an ID and a name.
  const toView = (term: Term): Term => ({
    ...term,
    startDateString: toText(term.startDate),
    endDateString: toText(term.endDate),
    bellSchedules: storedSchedules(school)
      .filter(({ termIds }) => termIds.includes(term.id))
      .map(({ id, name }) => create(BellScheduleSchema, { id, name })),
  });

  // Creates a term when `before` is missing. An absent request becomes an empty message, which is
  // then refused for its empty name.
  function save(sent = create(TermCreateAndUpdateOptionsSchema), before?: Term): Term {
    // The code and the dates of a synced term come from the SIS and can't be changed.
    const { sourcedId, startDate, endDate } = before && isSyncedTerm(before) ? before : sent;
    // Starts from the old term, so fields that are not listed here, such as the status, survive an
    // update.
    const term = {
      ...(before ?? create(TermSchema, { id: ++data.lastId })),
      title: sent.title.trim(),
      sourcedId,
      startDate,
      endDate,
    };
    const scheduleIds = new Set(sent.bellScheduleIds);
    // Fails with NotFound for an unknown ID and for "No schedule".
    const schedules = [...scheduleIds].map(id => findById(storedSchedules(school), id));
    const others = data.terms.filter(one => one !== before);
    refuseIf(!term.title, 'A term needs a name');
    refuseIf(
      !!startDate && !!endDate && dayNumber(endDate) < dayNumber(startDate),
      'The term ends before it starts',
    );
    refuseIf(
      others.some(other => termsOverlap(term, other)),
      'The term overlaps another',
      Code.FailedPrecondition,
    );
    // The regular day and the early dismissal both have Wednesday, for example, so one term can't
    // use both.
    refuseIf(shareWeekday(schedules), 'Two schedules share a weekday', Code.FailedPrecondition);

    data.terms = before ? data.terms.map(one => (one === before ? term : one)) : [...others, term];
    // Removes the term from every schedule before adding it to the chosen ones, which unlinks the
    // others and prevents duplicates. If term 2 is saved with schedule 101 only, the regular day
    // goes from [1, 2] to [1].
    for (const schedule of data.bellSchedules) {
      const otherIds = schedule.termIds.filter(id => id !== term.id);
      // Sorts by number, because the default sort compares text and would put 101 before 2.
      schedule.termIds = scheduleIds.has(schedule.id)
        ? [...otherIds, term.id].sort((a, b) => a - b)
        : otherIds;
    }
    return toView(term);
  }

  return {
    getTerm: ({ id }) => ({ term: toView(findById(data.terms, id)) }),

    // A limit of 0 means no limit.
    getTerms: ({ offset, limit }) => ({
      terms: data.terms.slice(offset, limit ? offset + limit : undefined).map(toView),
    }),

    createTerm: ({ term }) => ({ term: save(term) }),

    // A missing term looks for ID 0, which no term has, so the call ends in NotFound.
    updateTerm: ({ term }) => ({ term: save(term, findById(data.terms, term?.id ?? 0)) }),

    deleteTerm({ id }) {
      const term = findById(data.terms, id);
      refuseIf(isSyncedTerm(term), 'The term comes from the SIS', Code.FailedPrecondition);
      data.terms = data.terms.filter(one => one !== term);
      // A leftover ID would make reading that schedule fail, as its title lookup would find no
      // term. Override dates in the term go too.
      for (const schedule of data.bellSchedules) {
        schedule.termIds = schedule.termIds.filter(termId => termId !== id);
        schedule.overrideDates = schedule.overrideDates.filter(({ termId }) => termId !== id);
      }
      return {};
    },

    getTermsFromSis() {
      // Terms that were synced before stay, but without settings there is no SIS to ask.
      const terms = sis(school).methods.size ? data.terms.filter(isSyncedTerm) : [];
      return {
        terms: terms.map(({ sourcedId, title, startDate, endDate }) => ({
          sourcedId,
          title,
          startDate: startDate!,
          endDate: endDate!,
        })),
      };
    },
  };
});
