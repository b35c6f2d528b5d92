/*
 * Tests the date ranges of a school through real clients: first which calls are refused and with
 * which code, then how the list of active ranges follows changes. Every sign-in creates its own
 * platform, so no case sees the ranges of another.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { DateRangePresets } from '#generated/services/date_range_presets';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SCHOOL_MORNING } from '../clock.ts';
import { sorlaManager } from '../sorla/sorla-manager.ts';
import { testPlatform } from '../test-platform.ts';
import { dateRangePresets } from './date-range-presets.ts';

const OWNER = 'helen-marchetti';
const TEACHER = 'clara-whitlock';
const STUDENT = 'theo-lindqvist';
/**
 * Months count from 0 in JavaScript, so 4 is May.
 */
const may = (day: number) => toDateTime(new Date(2026, 4, day));

/**
 * The manager of the Sorla is included because built-in ranges are switched off through its
 * settings and not through the presets.
 */
function signIn(caller: string) {
  const services = [dateRangePresets, sorlaManager];
  const { transport } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  return {
    presets: createClient(DateRangePresets, transport),
    sorla: createClient(SorlaManager, transport),
  };
}
type Clients = ReturnType<typeof signIn>;

/**
 * Returns a function that waits for the clients, so that the table can describe a call before
 * anyone has signed in.
 */
const create = (dateRangePreset: object) => (clients: Clients) =>
  clients.presets.createDateRangePreset({ dateRangePreset });
const range = { startDate: may(4), endDate: may(8) };

// The rows give the person, the action for the title, the call and the expected code. Students may
// not even read, teachers fail for lack of the managing permission, and the owner's rows pass that
// check and fail on the dates. The last of them needs a fixed time before 13 May.
it.each<[string, string, (clients: Clients) => Promise<unknown>, Code]>([
  ['a student', 'read them', c => c.presets.getDateRangePresets({}), Code.PermissionDenied],
  ['a teacher', 'add one', create(range), Code.PermissionDenied],
  [
    'a teacher',
    'switch off a built-in one',
    c =>
      c.sorla.updateUserSorlaSettings({
        setting: [{ keyName: 'DATE_RANGE_PRESETS_INACTIVE', value: '["yesterday"]' }],
      }),
    Code.PermissionDenied,
  ],
  ['an owner', 'add one without an end', create({ startDate: may(4) }), Code.InvalidArgument],
  [
    'an owner',
    'add one that ends before it starts',
    create({ startDate: may(8), endDate: may(4) }),
    Code.InvalidArgument,
  ],
  [
    'an owner',
    'let one end today that starts tomorrow',
    create({ startDate: may(13), endDateIsCurrentDay: true }),
    Code.InvalidArgument,
  ],
])('does not let %s %s', async (who, _, call, code) => {
  const caller = { 'a student': STUDENT, 'a teacher': TEACHER, 'an owner': OWNER }[who]!;
  await expect(call(signIn(caller))).rejects.toMatchObject({ code });
});

it('offers a new range at once, and leaves out what is switched off', async () => {
  const { presets } = signIn(OWNER);
  const activeNames = async () =>
    (await presets.getDateRangePresets({ onlyActive: true })).dateRangePresets.map(
      ({ name }) => name,
    );
  // The call uses only the presets, so the cast can leave out the other client.
  const { dateRangePreset } = await create({ ...range, name: 'Finals' })({ presets } as Clients);
  // The first seeded range has no name and appears as an empty string. The third is seeded without
  // being active, so it is missing here.
  expect(await activeNames()).toEqual(['', 'This semester', 'Finals']);
  // A created range starts active, so one toggle switches it off. Together with the deletion of
  // range 1, only the semester is left.
  await presets.toggleDateRangePresetActive({ id: dateRangePreset!.id });
  await presets.deleteDateRangePreset({ id: 1 });
  expect(await activeNames()).toEqual(['This semester']);
});
