/*
 * Tests through real clients who may see what of a Sorla, and that a new name reaches the places
 * that show it. Each test builds a platform of its own with the services it needs and a signed-in
 * caller, then changes the seeded people directly where it needs a special case.
 */
import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { SorlaManager } from '#generated/services/sorla_manager';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { LoginManager } from '#generated/services/login_manager';
import { outbox } from '../outbox.ts';
import { peopleAdminManager } from '../people/people-admin-manager.ts';
import { loginManager } from '../session/login-manager.ts';
import { testPlatform } from '../test-platform.ts';
import { sorlaManager } from './sorla-manager.ts';

// The last column says whether the caller may see the contract data.
it.each([
  ['theo-lindqvist', false],
  ['ravi-menon', false],
  ['helen-marchetti', true],
])('shows %s the customer number and the dates of the contract: %s', async (caller, isShown) => {
  const { transport } = testPlatform([sorlaManager], { caller });
  const client = createClient(SorlaManager, transport);
  // Both calls return a record, and both must hide the same fields.
  for (const record of [
    (await client.readUserSorla({})).sorla,
    (await client.readSorlas({})).sorla[0],
  ]) {
    // Shows that the record itself is filled, so that empty contract fields mean they were
    // withheld.
    expect(record!.adminEmail).not.toBe('');
    // Boolean turns an empty string and a missing date into false, so one comparison covers the
    // three fields: all shown or all hidden.
    expect([record!.hubSpotId, record!.startDate, record!.endDate].map(Boolean)).toEqual(
      Array(3).fill(isShown),
    );
  }
});

it('shows a super administrator the customer number of a Sorla where they are a parent', async () => {
  const { school, transport } = testPlatform([sorlaManager], { caller: 'robin-vale' });
  const other = school.region.schools.find(one => one.seededName === 'Fairhollow High School')!;
  // Replaces the entry in the other school with a copy, so the caller's role in their own school
  // stays. It is that role which must decide here.
  other.people.set('robin-vale', { ...other.people.get('robin-vale')!, role: 'PARENT' });
  const { sorla } = await createClient(SorlaManager, transport).readSorlas({ hash: [other.hash] });
  expect(sorla[0]!.hubSpotId).not.toBe('');
});

it('shows people the settings of a Sorla only until they are archived there', async () => {
  const { school, transport } = testPlatform([sorlaManager], { caller: 'mira-solberg' });
  const client = createClient(SorlaManager, transport);
  const other = school.region.schools.find(one => one.seededName === 'Fairhollow High School')!;
  // The first request proves that the caller had access before, so the later refusal can only come
  // from the archiving.
  expect((await client.getSorlaSettings({ sorlaHash: other.hash })).settings).not.toEqual([]);
  other.people.set('mira-solberg', { ...other.people.get('mira-solberg')!, isArchived: true });
  await expect(client.getSorlaSettings({ sorlaHash: other.hash })).rejects.toThrow('not a member');
});

it('invites people with the new name of a Sorla', async () => {
  const { school, transport } = testPlatform([sorlaManager, peopleAdminManager, loginManager], {
    caller: 'helen-marchetti',
  });
  await createClient(SorlaManager, transport).updateSorlaProfile({
    sorla: { name: { newString: 'Oak Hill' } },
  });
  // Picks somebody with an address who hasn't registered yet, as the invitation is for such a
  // person.
  const invited = [...school.people.values()].find(one => one.email && !one.isRegistered)!;
  await createClient(PeopleAdminManager, transport).resendPinEmail({ personHash: invited.hash });
  const [mail] = outbox(school.region);
  expect(mail).toMatchObject({ to: invited.email, subject: 'Join Oak Hill' });
  // Takes the PIN from the query of the mailed link, as a browser would, to check that signing in
  // shows the new name too.
  const pin = new URLSearchParams(mail!.link!.split('?')[1]).get('pin')!;
  expect(await createClient(LoginManager, transport).pin({ pin })).toMatchObject({
    sorlaName: 'Oak Hill',
  });
});
