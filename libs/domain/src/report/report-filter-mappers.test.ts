/*
 * Sends a filter of each report family through its pair of mappers and expects the same filter
 * back, with the page added. Further cases cover what such a round trip can't show: the forms in
 * which a person may be given, the cut to one period, an unknown status, and the split of chosen
 * people by report type.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { CheckInReportFiltersSchema } from '#generated/checkin';
import { PointsReportFiltersSchema } from '#generated/points';
import {
  FlexReportFiltersSchema,
  HallPassReportFiltersSchema,
  PbisReportFiltersSchema,
} from '#generated/stats_report';
import * as mappers from './report-filter-mappers.ts';
import { splitIssuedToAndBy } from './split-issued-to-and-by.ts';

/**
 * The range also decides the grouping: 4 to 8 May are five days, which is why the Points row
 * expects 'day'.
 */
const common = { startDate: new Date(2026, 4, 4), endDate: new Date(2026, 4, 8), userList: [9] };
/**
 * People are plain hashes here because reading returns them in that form, whatever was written.
 */
const people = { issuedTo: ['noor'], issuedBy: ['dele'] };

// prettier-ignore
it.each([
  ['HallPass', HallPassReportFiltersSchema, { ...people, createdBy: 'staff', hallpassType: [1], status: ['Denied'], deniedBy: [2], deniedByBlackout: [3], deniedByNoParty: [4] }],
  ['CheckIn', CheckInReportFiltersSchema, { ...people, reason: [1], grade: ['7'], role: ['STAFF'], bypassLenCheck: true }],
  ['Pbis', PbisReportFiltersSchema, { ...people, grades: ['7'], types: [1], consTypes: [2], consCatTypes: [3], consStatus: ['overdue'], automationTypes: [4], consID: 5, autoGroup: 6, consequenceCategory: 0 }],
  ['Points', PointsReportFiltersSchema, { issuedTo: ['noor'], grades: ['7'], teams: [1], rewards: [2], groupBy: 'day' }],
  ['Flex', FlexReportFiltersSchema, { registrant: ['noor'], registerer: ['dele'], periods: [4, 7], activities: [1], checkinStatus: 'Tardy', checkinStatuses: ['In'] }],
] as const)('reads back every field of a stored %s filter', (family, schema, own) => {
  const filter = { ...common, ...own };
  // The family name picks both mappers. The casts to `never` are needed because the compiler can't
  // pair a row with its own mapper.
  const message = create(schema, mappers[`to${family}ReportFiltersProto`](filter as never, 100, 200));
  const read = mappers[`from${family}ReportFiltersProto`](message as never);
  // The zero in the Pbis row must survive as a category instead of being dropped as unset.
  expect(read).toEqual({ ...filter, limit: 100, offset: 200 });
});

it('sends people by their hash, and only the first period where that is asked for', () => {
  const registrant = ['noor', { hash: 'kofi' }, { personHash: 'mei' }];
  expect(
    mappers.toFlexReportFiltersProto({ registrant, periods: [4, 7] }, 0, 0, true),
  ).toMatchObject({ registrantHash: ['noor', 'kofi', 'mei'], periodId: [4] });
});

// One unknown status is enough to make the whole read fail, and the error names it.
it('refuses a stored filter with an unknown status', () => {
  const message = create(HallPassReportFiltersSchema, { studentCreated: 'all', status: ['Lost'] });
  expect(() => mappers.fromHallPassReportFiltersProto(message)).toThrow('Lost');
});

// The history report splits people by role, with student leaders beside students, while the other
// two put everyone on one side.
it.each([
  ['pbis_history', ['STUDENT', 'STUDENT_LEADER'], ['TEACHER']],
  ['pbis_student', ['STUDENT', 'TEACHER', 'STUDENT_LEADER'], []],
  ['pbis_staff', [], ['STUDENT', 'TEACHER', 'STUDENT_LEADER']],
] as const)('splits the chosen people for %s', (type, to, by) => {
  const withRoles = (roles: readonly string[]) => roles.map(role => ({ role }));
  expect(splitIssuedToAndBy(withRoles(['STUDENT', 'TEACHER', 'STUDENT_LEADER']), type)).toEqual({
    issuedTo: withRoles(to),
    issuedBy: withRoles(by),
  });
});
