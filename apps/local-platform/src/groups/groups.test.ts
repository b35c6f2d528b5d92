import { Code, createClient } from '@connectrpc/connect';
import { expect, test } from 'vitest';
import { GroupMemberInfo_Rank as Rank } from '#generated/group';
import { PeopleCollection } from '#generated/services/people_collection';
import { SorlaManager } from '#generated/services/sorla_manager';
import { contentPlatform } from '../content/testing/content-platform.ts';
import { findPeople } from '../people/find-people.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { groups, handOver, parentGroups, peopleIn } from './groups.ts';
import './notify-members.ts';

const [CLARA, AMARA, MATEO, THEO] = [
  'clara-whitlock',
  'amara-okonkwo',
  'mateo-vargas',
  'theo-lindqvist',
];
const robotics = { sorlaGroupHash: 'robotics-team' };
const inputs = { name: 'Kites', categoryId: 1 };

type Client = ReturnType<ReturnType<typeof contentPlatform>['as']>['groups'];

test.each<[string, string, (client: Client) => Promise<unknown>, Code]>([
  [
    MATEO,
    'accept himself',
    one => one.acceptMember({ ...robotics, personMemberHash: MATEO }),
    Code.PermissionDenied,
  ],
  [
    THEO,
    'add himself',
    one => one.addMembers({ ...robotics, personMemberHash: [THEO] }),
    Code.PermissionDenied,
  ],
  [THEO, 'read the files', one => one.getFiles(robotics), Code.PermissionDenied],
  [
    THEO,
    "read Amara's groups",
    one => one.getPersonGroups({ personHash: AMARA }),
    Code.PermissionDenied,
  ],
  [THEO, 'create a group', one => one.create({ inputs }), Code.PermissionDenied],
  [
    AMARA,
    'remove others with herself',
    one => one.removeMember({ ...robotics, memberHash: [AMARA, 'mei-tanaka'] }),
    Code.PermissionDenied,
  ],
  [AMARA, 'edit', one => one.update({ ...robotics, inputs }), Code.PermissionDenied],
  [AMARA, 'delete', one => one.deleteGroup(robotics), Code.PermissionDenied],
  [
    CLARA,
    'leave as the owner',
    one => one.removeMember({ ...robotics, personMemberHash: CLARA }),
    Code.FailedPrecondition,
  ],
  [
    CLARA,
    'hand over to a stranger',
    one => one.update({ ...robotics, inputs: { ...inputs, ownerPersonHash: THEO } }),
    Code.InvalidArgument,
  ],
  [
    CLARA,
    'link to a script',
    one => one.addFileAssets({ ...robotics, asset: [{ url: 'javascript:alert(1)' }] }),
    Code.InvalidArgument,
  ],
])('%s cannot %s', async (caller, _, call, code) => {
  await expect(call(contentPlatform().as(caller).groups)).rejects.toMatchObject({ code });
});

test('a request to a private group opens nothing until the owner accepts it', async () => {
  const { as, school } = contentPlatform();
  const found = () =>
    findPeople(school, school.people.get(CLARA)!, { groups: ['robotics-team'] }).map(
      one => one.hash,
    );
  const { myGroupsRank, groupDetails } = await as(THEO).groups.join(robotics);
  expect(myGroupsRank).toBe(Rank.PENDING);
  expect(groupDetails!.member.map(({ person }) => person!.personHash)).toEqual([CLARA, THEO]);
  expect(found()).not.toContain(THEO);

  await as(CLARA).groups.acceptMember({ ...robotics, personMemberHash: THEO });
  expect(await as(THEO).feedIds()).toContain('robot-strategy');
  expect(found()).toContain(THEO);
});

test('an owner hears once of a request that is withdrawn and repeated, until it is decided', async () => {
  const { as, school } = contentPlatform();
  const requests = () =>
    notificationsOf(school, CLARA).filter(({ body }) => body.endsWith('asks to join')).length;
  const before = requests();
  await as(THEO).groups.join(robotics);
  await as(THEO).groups.cancelJoin(robotics);
  await as(THEO).groups.join(robotics);
  expect(requests()).toBe(before + 1);

  await as(CLARA).groups.declineMember({ ...robotics, personMemberHash: THEO });
  expect(requests()).toBe(before);
  await as(THEO).groups.join(robotics);
  expect(requests()).toBe(before + 1);
});

test('a new owner hears of open requests, which end when the group becomes public', async () => {
  const { as, school } = contentPlatform();
  const requests = (owner: string) =>
    notificationsOf(school, owner).filter(({ body }) => body.endsWith('asks to join')).length;
  await as(CLARA).groups.updateMembers({ ...robotics, newMemberRank: { [AMARA]: Rank.OWNER } });
  expect([requests(CLARA), requests(AMARA)]).toEqual([0, 3]);

  await as(AMARA).groups.update({ ...robotics, inputs });
  expect(requests(AMARA)).toBe(0);
  expect(await as(MATEO).feedIds()).toContain('robot-strategy');
});

test('an owner hands the group over and leaves in one call', async () => {
  const { as } = contentPlatform();
  await as(CLARA).groups.updateMembers({
    ...robotics,
    newMemberRank: { [AMARA]: Rank.OWNER },
    membersToRemove: [CLARA],
  });
  const rankOf = async (person: string) =>
    (await as(person).groups.getSorlaGroups({})).myGroupsRank['robotics-team'];
  expect([await rankOf(AMARA), await rankOf(CLARA)]).toEqual([Rank.OWNER, undefined]);
});

test('a flagged name takes effect only when it is published anyway', async () => {
  const { as, school } = contentPlatform();
  const saved = await as(CLARA).groups.update({
    ...robotics,
    inputs: { ...inputs, name: 'flagme' },
  });
  expect(saved).toMatchObject({
    moderationResult: { allPassed: false },
    group: { name: 'Robotics Team' },
  });
  await as(CLARA).reports.override({ contextHash: saved.contentContextHash });
  expect(groups(school).get('robotics-team')!.name).toBe('flagme');
});

test('blocked settings cannot be published once newer ones or another owner have come', async () => {
  const { as, school } = contentPlatform();
  const group = () => groups(school).get('robotics-team')!;
  const save = async (changes: object) => {
    const update = { ...robotics, inputs: { ...inputs, ...changes } };
    return (await as(CLARA).groups.update(update)).contentContextHash;
  };
  const publish = (contextHash: string) => as('ravi-menon').reports.override({ contextHash });
  const tooLate = { code: Code.FailedPrecondition };

  const [first, second] = [await save({ name: 'flagme' }), await save({ name: 'flagme too' })];
  await publish(second);
  await expect(publish(first)).rejects.toMatchObject(tooLate);
  expect(group().name).toBe('flagme too');

  const third = await save({ name: 'flagme', ownerPersonHash: CLARA });
  await save({ private: true });
  await expect(publish(third)).rejects.toMatchObject(tooLate);
  expect(group()).toMatchObject({ name: 'Kites', isPrivate: true });

  const last = await save({ name: 'flagme', ownerPersonHash: CLARA });
  await as(CLARA).groups.updateMembers({ ...robotics, newMemberRank: { [AMARA]: Rank.OWNER } });
  await expect(publish(last)).rejects.toMatchObject(tooLate);
  expect(group().ownerHash).toBe(AMARA);
});

test('the owner of a group cannot hide a report by deleting the group', async () => {
  const { as } = contentPlatform();
  const { contentHash } = await as(CLARA).posts.new({ body: 'Reported' });
  const { contentContextHash: contextHash } = await as(CLARA).inGroup.addContent({
    ...robotics,
    contentHash,
  });
  await as(AMARA).reports.report({ contextHash, reasonIndex: 2 });
  await as(CLARA).groups.deleteGroup(robotics);

  const resolved = as('ravi-menon').reports.retrieveStats({});
  expect((await resolved).stat).toContainEqual(expect.objectContaining({ value: 1 }));
  expect(await as('ravi-menon').open(contextHash)).toMatchObject({ disableActions: true });
  expect(await as(AMARA).open(contextHash)).toBeUndefined();
  await expect(as('ravi-menon').reports.override({ contextHash })).rejects.toMatchObject({
    code: Code.FailedPrecondition,
  });
});

test("in a district, a school's groups and content are for its own people", async () => {
  const { as, school } = contentPlatform('bettina-krause');
  const [own] = school.people.get('bettina-krause')!.parentGroup!;
  const other = [...groups(school).values()].find(one => one.isParent && one.hash !== own)!;
  const sorlaGroupHash = other.hash;
  const { contentHash } = await as(other.ownerHash).posts.new({ body: 'Ours' });
  const placed = await as(other.ownerHash).inGroup.addContent({ sorlaGroupHash, contentHash });

  const manager = as('bettina-krause');
  expect(await manager.open(placed.contentContextHash)).toBeUndefined();
  const listed = (await manager.groups.getSorlaGroups({})).group.filter(one => !one.isParent);
  expect(new Set(listed.map(one => one.parentGroupHash))).toEqual(new Set([own]));
  // The schools to which she belongs determine whom she administers.
  const refused = { code: Code.PermissionDenied };
  await expect(manager.groups.join({ sorlaGroupHash })).rejects.toMatchObject(refused);
  await expect(
    manager.groups.removeMember({ sorlaGroupHash: own!, personMemberHash: 'bettina-krause' }),
  ).rejects.toMatchObject(refused);

  const parent = [...school.people.values()].find(
    one => one.role === 'PARENT' && !one.isArchived && one.parentGroup?.[0] === own,
  )!;
  await as(parent.hash).groups.join({ sorlaGroupHash });
  expect(school.people.get(parent.hash)!.parentGroup).toEqual([own, sorlaGroupHash]);
  expect(await as(parent.hash).feedIds()).toContain(placed.contentContextHash);
});

test('in a district, staff choose only their first school themselves', async () => {
  const { as, school } = contentPlatform('vincent-amari');
  const [own, other] = parentGroups(school).filter(({ isPrivate }) => !isPrivate);
  const teacher = [...school.people.values()].find(
    one =>
      one.role === 'TEACHER' && one.parentGroup?.[0] === own!.hash && one.hash !== own!.ownerHash,
  )!;
  const { groups: client } = as(teacher.hash);
  const schools = () => school.people.get(teacher.hash)!.parentGroup;
  const leave = ({ hash }: typeof own & object) =>
    client.removeMember({ sorlaGroupHash: hash, personMemberHash: teacher.hash });

  expect(await client.join({ sorlaGroupHash: other!.hash })).toMatchObject({
    myGroupsRank: Rank.PENDING,
    groupDetails: { member: [{ rank: Rank.OWNER }, { rank: Rank.PENDING }] },
  });
  await expect(leave(own!)).rejects.toMatchObject({ code: Code.PermissionDenied });
  expect(schools()).toEqual([own!.hash]);

  await as(other!.ownerHash).groups.acceptMember({
    sorlaGroupHash: other!.hash,
    personMemberHash: teacher.hash,
  });
  await leave(own!);
  expect(schools()).toEqual([other!.hash]);
});

test('in a district, a manager without a school sees only herself until she chooses the first one', async () => {
  const { as, school } = contentPlatform('bettina-krause');
  const bettina = school.people.get('bettina-krause')!;
  const [sorlaGroupHash = ''] = bettina.parentGroup!;
  const collection = createClient(PeopleCollection, as(bettina.hash).transport);
  const countPeople = async () => (await collection.getPeopleForSelector({})).totalSize;
  const inOwnSchool = await countPeople();

  school.people.set(bettina.hash, { ...bettina, parentGroup: [] });
  expect(await countPeople()).toBe(1);
  await as(bettina.hash).groups.join({ sorlaGroupHash });
  expect(await countPeople()).toBe(inOwnSchool);

  school.people.set(bettina.hash, { ...bettina, parentGroup: [] });
  sorlaSettings(school).settings.FEATURE_DISTRICT_ENABLED = false;
  expect(await countPeople()).toBe(school.people.size);
});

test('notifies the other members of new content, once for a group', async () => {
  const { as, school } = contentPlatform();
  const newsOf = (hash: string) =>
    notificationsOf(school, hash).flatMap(({ action }) =>
      action.case === 'actionGroupContent' ? action.value.groupHash : [],
    );
  const { contentHash } = await as(CLARA).posts.new({ body: '<b>Batteries</b>' });
  await as(CLARA).inGroup.addContent({ ...robotics, contentHash });
  expect([AMARA, CLARA, MATEO, THEO].map(newsOf)).toEqual([['robotics-team'], [], [], []]);
});

test('a group owner without staff rights finds people by their names only', async () => {
  const { as, school } = contentPlatform();
  const search = async (keywords: string, wanted: string[] = []) => {
    const collection = createClient(PeopleCollection, as(THEO).transport);
    return (await collection.getPeopleForSelector({ keywords, groups: wanted })).people;
  };
  await expect(search('amara')).rejects.toMatchObject({ code: Code.PermissionDenied });
  handOver(school, groups(school).get('garden-club')!, THEO);
  expect(await search('amara')).toMatchObject([{ personHash: AMARA, studentId: '', email: '' }]);
  expect(await search('20418')).toEqual([]);
  expect(await search('', ['robotics-team'])).toEqual([]);
});

test('resets the members, then the groups, but never the schools of a district', async () => {
  const { as, school } = contentPlatform('vincent-amari');
  const people = new Map(school.people);
  const schools = parentGroups(school);
  const client = createClient(SorlaManager, as('vincent-amari').transport);
  await client.resetGroupsMembers({});
  const choir = groups(school).get('ridgeline-high-choir')!;
  expect(peopleIn(school, choir).map(([, rank]) => rank)).toEqual(['OWNER']);
  await client.resetGroups({});
  expect([...groups(school).values()]).toEqual(schools);
  expect(school.people).toEqual(people);
});
