/*
 * Checks that a newly founded school starts without the data that seeds give to other schools,
 * even if it is full of people and whatever its name. One test runs the same check for a table of
 * topics and expects each to be empty. The other names what must exist from the start. Both get
 * their school from `foundBusySchool`, which needs the seeds to be registered first.
 */
import { expect, it } from 'vitest';
import { automationGroups } from '../behaviors/automations.ts';
import { behaviorRecords } from '../behaviors/behavior-records.ts';
import { behaviorTypes } from '../behaviors/behavior-types.ts';
import { checkins } from '../checkin/checkins.ts';
import { contentStore } from '../content/content-store.ts';
import { flexStore } from '../flex-time/flex-store.ts';
import { groups } from '../groups/groups.ts';
import { hallPasses } from '../hall-pass/hall-passes.ts';
import { pastPasses } from '../hall-pass/past-passes.ts';
import { loadServices } from '../load-services.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { classes } from '../my-class/classes.ts';
import { allEntries } from '../points/ledger.ts';
import { rewards } from '../points/rewards.ts';
import { sis } from '../rostering/sis.ts';
import { pastReports } from '../scheduled-reports/past-reports.ts';
import { scheduledReports } from '../scheduled-reports/scheduled-reports.ts';
import { storedSchedules, timetable } from '../schedules/timetable.ts';
import type { School } from '../school.ts';
import { lastLogin } from '../session/last-login.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { testPlatform } from '../test-platform.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { foundSchool } from './create-sorla.ts';

// Registers the seeds of all topics.
await loadServices();

/** The people of the demo school, moved to a new one before anything was seeded there. */
function foundBusySchool(name = 'Sunny Hill School') {
  // No services are passed, because only the demo school and its region are needed.
  const { school: demo } = testPlatform([]);
  const founder = { firstName: 'Ada', lastName: 'Quill', email: 'ada.quill@mail.example' };
  const { school, owner } = foundSchool(demo.region, name, founder);
  for (const [hash, person] of demo.people) {
    // The key of the map and the `hash` of the person change together, since people are looked up
    // by that key. The prefix keeps the copies apart from the originals, as both schools are in
    // the same region. Everybody joins at the moment of the founding.
    school.people.set(`new-${hash}`, { ...person, hash: `new-${hash}`, joined: school.seededAt });
  }
  return { school, owner };
}

// Each row has a label, which replaces `%s` in the name of the test, and a function that reads one
// topic of a school. An iterable is enough, so arrays and maps both fit. A new topic with seeds
// needs a row here.
it.each<[string, (school: School) => Iterable<unknown>]>([
  ['flex periods', school => flexStore(school).periods],
  ['flex activities', school => flexStore(school).activities],
  ['points', allEntries],
  ['rewards', school => rewards(school).byId],
  ['classes', classes],
  ['user lists', userLists],
  ['groups', groups],
  ['content', school => contentStore(school).contents],
  ['hall passes', school => [...hallPasses(school).passes, ...pastPasses(school)]],
  ['blackouts', school => hallPasses(school).blackouts],
  ['check-ins', school => checkins(school).byId],
  ['behavior records', school => behaviorRecords(school).behaviors.byId],
  ['automations', school => automationGroups(school).all()],
  ['roster syncs', school => sis(school).syncs],
  ['reports', school => [...pastReports(school).all, ...scheduledReports(school).schedules]],
  ['bell schedules', storedSchedules],
  ['members', school => [...membershipLists(school).values()].flatMap(list => list.members)],
])('gives a new school no %s, whoever has joined it and whatever its name', (_, find) => {
  // Two names are tried, because a seed that selects its data by the name of the school could pass
  // with one and fail with the other.
  for (const name of ['Sunny Hill School', 'Maple Ridge Middle School']) {
    expect([...find(foundBusySchool(name).school)]).toEqual([]);
  }
});

it('gives a new school the usual types, and what no page can create', () => {
  const { school, owner } = foundBusySchool();
  expect(hallPasses(school).types).not.toEqual([]);
  expect(behaviorTypes(school).all()).not.toEqual([]);
  expect(timetable(school).terms).not.toEqual([]);
  // For arrays, `toMatchObject` also compares the length, so this list must be the only one.
  expect([...membershipLists(school).values()]).toMatchObject([{ listType: 'NO_ACCESS' }]);
  // The address of the founder belongs to the owner's account and must not appear as that of the
  // school.
  expect(sorlaRecord(school)).toMatchObject({ email: '', phoneNumber: '' });
  expect(lastLogin(school, owner)).toBeUndefined();
});
