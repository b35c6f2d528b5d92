import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { SorlaManager } from '#generated/services/sorla_manager';
import { testPlatform } from '../test-platform.ts';
import { sorlaManager } from './sorla-manager.ts';

it.each([
  ['theo-lindqvist', false],
  ['ravi-menon', false],
  ['helen-marchetti', true],
])('shows %s the customer number and the dates of the contract: %s', async (caller, isShown) => {
  const { transport } = testPlatform([sorlaManager], { caller });
  const client = createClient(SorlaManager, transport);
  for (const record of [
    (await client.readUserSorla({})).sorla,
    (await client.readSorlas({})).sorla[0],
  ]) {
    expect(record!.adminEmail).not.toBe('');
    expect([record!.hubSpotId, record!.startDate, record!.endDate].map(Boolean)).toEqual(
      Array(3).fill(isShown),
    );
  }
});

it('shows a super administrator the customer number of a Sorla where they are a parent', async () => {
  const { school, transport } = testPlatform([sorlaManager], { caller: 'robin-vale' });
  const other = school.region.schools.find(one => one.name === 'Fairhollow High School')!;
  other.people.set('robin-vale', { ...other.people.get('robin-vale')!, role: 'PARENT' });
  const { sorla } = await createClient(SorlaManager, transport).readSorlas({ hash: [other.hash] });
  expect(sorla[0]!.hubSpotId).not.toBe('');
});

it('shows people the settings of a Sorla only until they are archived there', async () => {
  const { school, transport } = testPlatform([sorlaManager], { caller: 'mira-solberg' });
  const client = createClient(SorlaManager, transport);
  const other = school.region.schools.find(one => one.name === 'Fairhollow High School')!;
  expect((await client.getSorlaSettings({ sorlaHash: other.hash })).settings).not.toEqual([]);
  other.people.set('mira-solberg', { ...other.people.get('mira-solberg')!, isArchived: true });
  await expect(client.getSorlaSettings({ sorlaHash: other.hash })).rejects.toThrow('not a member');
});
