import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { PeopleCollection } from '#generated/services/people_collection';
import { PeopleManager } from '#generated/services/people_manager';
import { peopleCollection } from '../people/people-collection.ts';
import { peopleManager } from '../people/people-manager.ts';
import { testPlatform } from '../test-platform.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { idPhotoFiles } from './id-photos.ts';

it("names a person's photo in their messages, and has a file for each name", async () => {
  const { school, transport } = testPlatform([peopleCollection, peopleManager]);
  const collection = createClient(PeopleCollection, transport);
  const { people } = await collection.getPeopleForSelector({ roles: ['STUDENT'] });
  const withPhoto = people.filter(({ filename }) => filename);
  expect(withPhoto.length / people.length).toBeCloseTo(0.9, 1);
  expect(withPhoto.every(one => idPhotoFiles.read(school, ['thumb', one.filename]))).toBe(true);

  const without = people.find(({ filename }) => !filename)!;
  expect(idPhotoFiles.read(school, ['thumb', `${without.personHash}.svg`])).toBeUndefined();

  const { personHash, filename } = withPhoto[0]!;
  const read = await createClient(PeopleManager, transport).readPeople({ hash: [personHash] });
  expect(read.people).toMatchObject([{ filename }]);
});

it.each([
  ['theo-lindqvist', 'theo-lindqvist', true],
  ['theo-lindqvist', 'mei-tanaka', false],
  ['karin-lindqvist', 'mei-tanaka', false],
  ['clara-whitlock', 'mei-tanaka', true],
  ['hall-kiosk', 'mei-tanaka', true],
  ['bettina-krause', 'ethan-santos', true],
  ['bettina-krause', 'otto-hayes', false],
])('lets %s read the photo of %s: %s', (caller, owner, isAllowed) => {
  const { school } = testPlatform([], { caller });
  const person = school.people.get(caller)!;
  for (const size of ['raw', 'thumb']) {
    expect(idPhotoFiles.mayRead({ school, person }, [size, `${owner}.svg`])).toBe(isAllowed);
  }
});

it.each([
  ['ethan-santos', true],
  ['otto-hayes', false],
])('lets a manager of ID photos in one school replace that of %s: %s', (owner, isAllowed) => {
  const { school } = testPlatform([], { caller: 'bettina-krause' });
  const permissionOverrides = { [Permission.ADMINISTER_STUDENT_ID]: true };
  const person = { ...school.people.get('bettina-krause')!, permissionOverrides };
  const file = { type: 'image/png', bytes: new Uint8Array() };
  const isStored = idPhotoFiles.write!({ school, person }, ['raw', `${owner}.png`], file);
  expect(isStored).toBe(isAllowed);
});

it.each(['temp', 'temp/job-1'])('lets only the office read what waits in "%s"', directory => {
  const { school } = testPlatform([]);
  const mayRead = (hash: string) =>
    idPhotoFiles.mayRead({ school, person: school.people.get(hash)! }, [directory, 'photos.zip']);
  expect(['clara-whitlock', 'helen-marchetti'].map(mayRead)).toEqual([false, true]);
});

it('lets a student read all photos who manages hall passes', () => {
  const { school } = testPlatform([]);
  const person = school.people.get('theo-lindqvist')!;
  const lists = membershipLists(school);
  const [list] = lists.values();
  const members = [person.hash];
  lists.set(list!.id, { ...list!, listType: 'HALL_PASS_MANAGER', active: true, members });
  expect(idPhotoFiles.mayRead({ school, person }, ['thumb', 'mei-tanaka.svg'])).toBe(true);
});
