/*
 * Verifies that a school keeps its last active owner and a region its last super administrator,
 * whichever call would remove them. The calls go through real clients to a test platform, while
 * the tests prepare roles and read results directly in `school.people`. Most cases run the same
 * removal twice: first against the only holder, where it must change nothing, then with a second
 * holder, where it must work.
 */
import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { testPlatform } from '../test-platform.ts';
import { peopleAdminManager } from './people-admin-manager.ts';
import { peopleManager } from './people-manager.ts';

const HELEN = 'helen-marchetti';
const RAVI = 'ravi-menon';
const ROBIN = 'robin-vale';
const EMAIL = `${HELEN.replace('-', '.')}@mapleridge.example`;
const toManager = { accountRoleType: { newString: 'MANAGER' } };

function openSchool() {
  const { school, transport } = testPlatform([peopleManager, peopleAdminManager], {
    caller: ROBIN,
  });
  const robin = school.people.get(ROBIN)!;
  // The deletion case needs this right, so the caller gets it as an override. The record is
  // replaced by a copy, not changed in place.
  const permissionOverrides = { [Permission.PEOPLE_DELETE]: true };
  school.people.set(robin.hash, { ...robin, permissionOverrides });
  return {
    school,
    // Reads the map anew on each call, so it shows the state after the latest removal.
    owners: () =>
      [...school.people.values()]
        .filter(({ role, isArchived }) => role === 'OWNER' && !isArchived)
        .map(({ hash }) => hash),
    makeOwner: (hash: string) =>
      school.people.set(hash, { ...school.people.get(hash)!, role: 'OWNER' }),
    people: createClient(PeopleManager, transport),
    admin: createClient(PeopleAdminManager, transport),
  };
}
type Clients = Pick<ReturnType<typeof openSchool>, 'people' | 'admin'>;

/**
 * Reads a stream to its end, so that a bulk call has finished before the owners are counted.
 */
async function readAll(stream: AsyncIterable<unknown>): Promise<unknown[]> {
  const messages: unknown[] = [];
  for await (const message of stream) messages.push(message);
  return messages;
}

it.each<[string, (clients: Clients) => Promise<unknown>]>([
  ['archiving her', ({ people }) => people.archivePeople({ hash: [HELEN] })],
  ['archiving her by address', ({ admin }) => readAll(admin.archivePeopleBulk({ email: [EMAIL] }))],
  ['deleting her', ({ people }) => people.deletePeople({ hash: [HELEN] })],
  [
    'changing her role',
    ({ people }) =>
      people.updatePeople({ people: [{ personHash: { value: HELEN }, ...toManager }] }),
  ],
  [
    'importing her with another role',
    ({ admin }) =>
      readAll(
        admin.syncPeopleBulk({
          personFields: [{ email: EMAIL, roleType: { newString: 'MANAGER' } }],
          syncRoster: true,
          useRole: 'STAFF',
        }),
      ),
  ],
])('keeps the last owner of a school, but not one of two, from %s', async (_, remove) => {
  const { owners, makeOwner, ...clients } = openSchool();
  // Some calls reject and others report the refusal in their answer, so a rejection is ignored
  // here and only the remaining owners count. The second removal has no `catch`, because it must
  // succeed.
  await remove(clients).catch(() => undefined);
  expect(owners()).toEqual([HELEN]);
  makeOwner(RAVI);
  await remove(clients);
  expect(owners()).toEqual([RAVI]);
});

it('keeps the last owner whose account is active', async () => {
  const { makeOwner, people } = openSchool();
  makeOwner(RAVI);
  const deactivate = async (hash: string) => {
    const change = { personHash: { value: hash }, active: { newBool: false } };
    return (await people.updatePeople({ people: [change] })).status;
  };
  // Ravi may go while Helen is active. Afterwards he still has the role but no longer counts, so
  // Helen is the last owner.
  expect(await deactivate(RAVI)).toBe(StatusCode.OK);
  expect(await deactivate(HELEN)).toBe(StatusCode.ERROR);
  await expect(people.archivePeople({ hash: [HELEN] })).rejects.toThrow('needs an owner');
});

it.each<[string, (people: Clients['people']) => Promise<{ status: StatusCode }>]>([
  ['deleting their account', people => people.selfArchivePerson({})],
  ['archiving themselves', people => people.archivePeople({ hash: [ROBIN] })],
  [
    'changing their role',
    people => people.updatePeople({ people: [{ personHash: { value: ROBIN }, ...toManager }] }),
  ],
])('keeps the only super administrator, but not one of two, from %s', async (_, leave) => {
  const { school, people } = openSchool();
  // Tries to leave, then tells from the stored record whether it worked. The first attempt must
  // leave Robin unchanged, or the second would prove nothing.
  const hasLeft = async () => {
    await leave(people).catch(() => undefined);
    const { role, isArchived } = school.people.get(ROBIN)!;
    return isArchived || role !== 'SUPERADMIN';
  };
  expect(await hasLeft()).toBe(false);
  school.people.set(RAVI, { ...school.people.get(RAVI)!, role: 'SUPERADMIN' });
  expect(await hasLeft()).toBe(true);
});

it('archives nobody when all owners are among them', async () => {
  const { owners, makeOwner, people } = openSchool();
  makeOwner(RAVI);
  // The check needs the whole list at once: taken singly, Helen could go because Ravi remains. Two
  // owners afterwards show that nobody was archived before the refusal.
  const hash = [HELEN, RAVI, 'theo-lindqvist'];
  await expect(people.archivePeople({ hash })).rejects.toThrow('needs an owner');
  expect(owners()).toHaveLength(2);
});
