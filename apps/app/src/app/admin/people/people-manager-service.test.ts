/*
 * Creates, changes, archives and finds people through the client services, with a test platform
 * answering the calls. The caller passed to signInAs decides what is allowed, so similar calls
 * succeed in one test and are refused in another. Services that signInAs doesn't return are
 * injected after it and share its platform and store.
 */
import { TestBed } from '@angular/core/testing';
import { provideState, provideStore } from '@ngrx/store';
import { expect, it } from 'vitest';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { peopleCollection } from '#local-platform/people/people-collection.ts';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import { statsCalls } from '#local-platform/stats/stats-calls.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { toFilterState } from './dashboard/people-filters.ts';
import { LastOwnerService } from './last-owner-service.ts';
import { PeopleManagerService } from './people-manager-service.ts';
import { PersonFields } from './person-fields.ts';
import { toPersonFields } from './person-mapper.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import {
  NO_PEOPLE_FILTERS,
  PsCollectionSearchImplService,
} from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import { StatsService } from '#app/shared/stats/stats-service.ts';
import '#local-platform/flex-time/flex-reports.ts';

/**
 * Has to come before any inject in a test, because it configures the TestBed.
 */
function signInAs(caller: string) {
  const { transport, school } = testPlatform([peopleManager, peopleCollection, statsCalls], {
    caller,
  });
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(sorlaFeature),
      { provide: GRPC_TRANSPORT, useValue: transport },
    ],
  });
  return {
    school,
    people: TestBed.inject(PeopleManagerService),
    search: TestBed.inject(PsCollectionSearchImplService),
  };
}

const wilma = {
  ...PersonFields.defaultValue(),
  firstname: 'Wilma',
  lastname: 'Zuckmayer',
  accountRoleType: 'STUDENT',
  grade: '7',
  // In the evening, UTC may already have the next day.
  birthdate: new Date(2013, 2, 5, 23, 30),
  parentEmail: ['carl@home.example'],
};

it('keeps all that was entered for a new person, and changes only what was changed', async () => {
  const { people } = signInAs('helen-marchetti');
  const [created] = (await people.createPeople(wilma)).people;
  // The time of day is dropped but the local day stays: 23:30 on 5 March comes back as midnight on
  // 5 March.
  expect(toPersonFields(created!)).toMatchObject({
    firstname: 'Wilma',
    birthdate: new Date(2013, 2, 5),
    parentEmail: ['carl@home.example'],
  });

  const hash = created!.identity!.hash;
  // A null clears the birth date, while fields that are left out keep their values.
  await people.updatePerson({ lastname: 'Zucker', birthdate: null }, hash);
  const [changed] = await people.readPeople([hash]);
  // The display name wasn't sent, yet it follows the new last name. All else must equal the person
  // as created.
  expect(toPersonFields(changed!)).toEqual({
    ...toPersonFields(created!),
    lastname: 'Zucker',
    displayName: 'Wilma Zucker',
    birthdate: null,
  });
});

it('says why a person is refused', async () => {
  const { people } = signInAs('ravi-menon');
  // Each attempt starts from the same valid person, so only the given change can be the reason for
  // the refusal.
  const create = (changes: Partial<PersonFields>) => people.createPeople({ ...wilma, ...changes });
  await expect(create({ accountRoleType: 'OWNER' })).rejects.toThrow('may not give this role');
  await expect(create({ studentId: '20533' })).rejects.toThrow('ID number belongs to another');
  await expect(people.updatePerson({ firstname: 'X' }, 'helen-marchetti')).rejects.toThrow();
  // Theo comes first, so a backend that went from person to person would have archived him before
  // the refusal.
  await expect(people.archivePeople(['theo-lindqvist', 'helen-marchetti'])).rejects.toThrow();
  // The backend archives all of the people or none.
  expect((await people.readPeople(['theo-lindqvist']))[0]!.archived).toBe(false);
});

it('forgets the figures of a student who is archived', async () => {
  const { people } = signInAs('helen-marchetti');
  const stats = TestBed.inject(StatsService);
  const unregistered = async () =>
    (await stats.getStatsForUser('mei-tanaka')).unregisteredPeriodCount;
  // Asking before the archiving matters too: a figure that was kept from this answer would show up
  // in the second one.
  expect(await unregistered()).toBeGreaterThan(0);
  await people.archivePerson('mei-tanaka');
  expect(await unregistered()).toBe(0);
});

it('lets one of several owners go, but not the last', async () => {
  const { school } = signInAs('helen-marchetti');
  const ravi = school.people.get('ravi-menon')!;
  // Makes Ravi a second owner beside Helen.
  school.people.set(ravi.hash, { ...ravi, role: 'OWNER' });
  const owners = TestBed.inject(LastOwnerService);
  expect(await owners.canLeave(['helen-marchetti'])).toBe(true);
  // Together they are all of the owners, so nobody would be left. canLeave only answers and
  // archives nobody, so both questions see the same two owners.
  expect(await owners.canLeave(['helen-marchetti', ravi.hash])).toBe(false);
});

it('finds everybody for the people selector, not only a page of them', async () => {
  const { search, school } = signInAs('helen-marchetti');
  // Archived people aren't offered, so they don't count here.
  const present = [...school.people.values()].filter(({ isArchived }) => !isArchived);
  expect(await search.collectionSearch('text', NO_PEOPLE_FILTERS)).toHaveLength(present.length);
});

it("shows the manager of one school only that school's people", async () => {
  const { people, search, school } = signInAs('bettina-krause');
  const everybody = {
    status: 'all',
    keywords: '',
    role: null,
    grade: null,
    userList: null,
  } as const;
  const page = { ...toFilterState(everybody), limit: 10, offset: 0 };
  const { data, totalSize } = await search.fetchPeopleAsStreamItem(page);
  expect(data).toHaveLength(10);
  // totalSize counts all matches and not just the page of ten, so it shows that the other schools
  // were left out.
  expect(totalSize).toBeLessThan(school.people.size / 2);

  const own = school.people.get('bettina-krause')!.parentGroup![0]!;
  const stranger = [...school.people.values()].find(one => !one.parentGroup!.includes(own))!;
  // A stranger is missing from the answer without an error, but archiving one is refused.
  expect(await people.readPeople([stranger.hash])).toEqual([]);
  await expect(people.archivePerson(stranger.hash)).rejects.toThrow();
});
