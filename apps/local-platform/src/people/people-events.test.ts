import { type Client, createClient } from '@connectrpc/connect';
import type { DescService } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import type { PersonUpdate } from '#generated/people';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { RegistrationManager } from '#generated/services/registration_manager';
import { SCHOOL_MORNING } from '../clock.ts';
import { flexStore } from '../flex-time/flex-store.ts';
import { loadServices } from '../load-services.ts';
import { classes } from '../my-class/classes.ts';
import { testPlatform } from '../test-platform.ts';

const services = await loadServices();
const [OWNER, MEI] = ['helen-marchetti', 'mei-tanaka'];
const [DISTRICT_OWNER, PAVEL] = ['vincent-amari', 'pavel-holt'];

/** Signs in somebody who may change and delete everybody in their school or district. */
function open(owner = OWNER) {
  const { school, transportFor } = testPlatform(services, { caller: owner, now: SCHOOL_MORNING });
  const permissionOverrides = { [Permission.PEOPLE_DELETE]: true };
  school.people.set(owner, { ...school.people.get(owner)!, permissionOverrides });
  const as = <S extends DescService>(service: S, caller = owner): Client<S> =>
    createClient(service, transportFor(caller));
  const people = as(PeopleManager);
  const succeeds = async (call: Promise<{ status: StatusCode }>) =>
    expect((await call).status).toBe(StatusCode.OK);
  return {
    school,
    as,
    archive: (...hash: string[]) => succeeds(people.archivePeople({ hash })),
    remove: (...hash: string[]) => succeeds(people.deletePeople({ hash })),
    update: (hash: string, change: Omit<Partial<PersonUpdate>, '$typeName'>) =>
      succeeds(people.updatePeople({ people: [{ ...change, personHash: { value: hash } }] })),
  };
}
type World = ReturnType<typeof open>;

const [RUNNING, COMING] = [502, 503];
const [ROBOTICS, ADVISORY, BASKETBALL_OF_HIGH] = [103, 105, 106];

/** Registers a student, and returns a function that reads who is registered for the activity. */
async function register({ school, as }: World, student: string, activityId: number, at = COMING) {
  const { id } = [...flexStore(school).instances.values()].find(
    one => one.activityId === activityId && one.periodId === at,
  )!;
  const flexTime = as(RegistrationManager);
  const place = { case: 'activityInstanceId', value: id } as const;
  const options = { bypassRestrictions: true };
  const { error } = await flexTime.assign({ personHash: [student], id: place, ...options });
  expect(error).toEqual([]);
  return async () => {
    const { persons } = await flexTime.getRegisteredPeople({ id });
    return persons.some(({ person }) => person?.personHash === student);
  };
}

// prettier-ignore
it.each<[happened: string, shown: string, run: (world: World) => Promise<unknown>, expected: unknown, owner?: string]>([
  ['a student is archived', 'they leave coming activities', async world => {
    const isRegistered = await register(world, MEI, ROBOTICS);
    await world.archive(MEI);
    return [await isRegistered(), flexStore(world.school).registrations.get(COMING)!.has(MEI)];
  }, [false, false]],
  ['a student is archived', 'their attendance is kept', async world => {
    await register(world, MEI, ROBOTICS, RUNNING);
    const inPeriod = flexStore(world.school).registrations.get(RUNNING)!;
    const checkin = { time: SCHOOL_MORNING, isTardy: false, note: '' };
    inPeriod.set(MEI, { ...inPeriod.get(MEI)!, checkin });
    await world.archive(MEI);
    return inPeriod.has(MEI);
  }, true],
  ['a student becomes a teacher', 'they leave coming activities', async world => {
    const isRegistered = await register(world, MEI, ROBOTICS);
    await world.update(MEI, { accountRoleType: { newString: 'TEACHER' } as PersonUpdate['accountRoleType'] });
    return isRegistered();
  }, false],
  ['a student moves within the district', 'they leave activities of the old school', async world => {
    const isRegistered = await register(world, PAVEL, BASKETBALL_OF_HIGH);
    await world.update(PAVEL, { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] });
    return isRegistered();
  }, false, DISTRICT_OWNER],
  ['a student moves within the district', 'they stay in activities of all schools', async world => {
    const isRegistered = await register(world, PAVEL, ADVISORY);
    await world.update(PAVEL, { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] });
    return isRegistered();
  }, true, DISTRICT_OWNER],
  ['a teacher is deleted before FlexTime was opened', 'it opens without them', async world => {
    const [lesson] = classes(world.school);
    await world.remove(lesson!.teacherHash);
    const { flexTimeActivities: all } = await world.as(FlexTimeManager).listFlexTimeActivities({});
    return all.length > 0 && all.every(one => one.createdByPerson);
  }, true],
])('when %s, %s', async (_happened, _shown, run, expected, owner) => {
  expect(await run(open(owner))).toEqual(expected);
});
