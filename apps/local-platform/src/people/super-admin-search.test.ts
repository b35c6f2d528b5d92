// @vitest-environment jsdom
import { Code } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { PeopleManager } from '#generated/services/people_manager';
import { PermissionOverrideManager } from '#generated/services/permission_override_manager';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { createClientStreamControl } from '#wire/live-list/create-client-stream-control.ts';
import { permissionOverrideManager } from '../roles/permission-override-manager.ts';
import { testPlatform } from '../test-platform.ts';
import { peopleManager } from './people-manager.ts';
import { superAdminSearch } from './super-admin-search.ts';

function signIn(caller: string) {
  const { school, transport } = testPlatform(
    [peopleManager, permissionOverrideManager, superAdminSearch],
    { caller },
  );
  const search = grpcClient(SorlaPeopleManager, transport);
  const { superAdminSearchPeople, superAdminSearchPeopleControl } = search;
  const list = createClientStreamControl(superAdminSearchPeopleControl, superAdminSearchPeople);
  const overrides = grpcClient(PermissionOverrideManager, transport);
  return { school, list, overrides, people: grpcClient(PeopleManager, transport) };
}

it('finds, changes and archives somebody of another Sorla', async () => {
  const { school, list, people } = signIn('robin-vale');
  const other = school.region.schools.find(
    ({ seededName }) => seededName === 'Fairhollow High School',
  )!;
  list.updateFilter({ query: 'owen park' });
  await vi.waitFor(() => expect(list.entries()).toHaveLength(1));
  const { personHash, sorlaHash } = list.entries()[0]!.item;
  expect(sorlaHash).toBe(other.hash);

  const { people: read } = await people.readPeople({ hash: [personHash] });
  expect(read[0]?.account?.sorlaHash?.value).toBe(other.hash);
  const update = { personHash: { value: personHash }, lastName: { newString: 'Parker' } };
  expect((await people.updatePeople({ people: [update] })).status).toBe(StatusCode.OK);
  await people.archivePeople({ hash: [personHash] });
  expect(other.people.get(personHash)).toMatchObject({ lastName: 'Parker', isArchived: true });
  await vi.waitFor(() => expect(list.entries()[0]?.item.archived).toBe(true));
  list.close();
});

it('changes the permissions of an owner of another Sorla, and deletes them', async () => {
  const { school, overrides, people } = signIn('robin-vale');
  const robin = school.people.get('robin-vale')!;
  const permissionOverrides = { [Permission.PEOPLE_DELETE]: true };
  school.people.set(robin.hash, { ...robin, permissionOverrides });
  const other = school.region.schools.find(
    ({ seededName }) => seededName === 'Fairhollow High School',
  )!;
  const owner = [...other.people.values()].find(({ role }) => role === 'OWNER')!;
  other.people.set('second', { ...owner, hash: 'second' });

  const change = { personHash: 'second', permission: Permission.CONTENT_SMS_MESSAGE_CREATE };
  await overrides.setPermissionOverride({ ...change, permissionOverride: true });
  const { overridePermissions } = await overrides.getPermissionOverrides(change);
  expect(overridePermissions).toEqual({ [change.permission]: true });
  await people.deletePeople({ hash: ['second'] });
  expect(other.people.has('second')).toBe(false);
});

it('gives everybody one row, and nobody without a query', async () => {
  const { school, list } = signIn('robin-vale');
  list.seekFront();
  await vi.waitFor(() => expect(list.frontExhausted()).toBe(true));
  expect(list.entries()).toEqual([]);
  list.updateFilter({ query: 'mira solberg' });
  await vi.waitFor(() => expect(list.entries()).toHaveLength(1));
  expect(list.entries()[0]!.item.sorlaHash).toBe(school.hash);
  list.close();
});

it('keeps others to their own Sorla', async () => {
  const { school, list, people } = signIn('helen-marchetti');
  list.updateFilter({ query: 'grace' });
  await vi.waitFor(() => expect(list.error()).toMatchObject({ code: Code.PermissionDenied }));
  const stranger = school.region.schools
    .flatMap(one => [...one.people.values()])
    .find(({ lastName }) => lastName === 'Thornbury')!;
  expect((await people.readPeople({ hash: [stranger.hash] })).people).toEqual([]);
  expect((await people.archivePeople({ hash: [stranger.hash] })).status).not.toBe(StatusCode.OK);
});

it.each([
  ['robin-vale', StatusCode.OK, 1],
  ['helen-marchetti', StatusCode.INSUFFICIENT_PERMISSIONS, 0],
])('%s adds somebody to another Sorla: %s', async (caller, expected, count) => {
  const { school, people } = signIn(caller);
  const other = school.region.schools.find(one => one !== school)!;
  const identity = { firstName: 'Ada', lastName: 'Newcomer', emailAddress: 'ada@new.example' };
  const account = { sorlaHash: { value: other.hash } };
  const added = { identity, account, accountRoleType: 'TEACHER' };
  expect((await people.createPeople({ people: [added] })).status).toBe(expected);
  const countIn = (one: typeof school) =>
    [...one.people.values()].filter(({ lastName }) => lastName === 'Newcomer').length;
  expect([countIn(school), countIn(other)]).toEqual([0, count]);
});
