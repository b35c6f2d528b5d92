/*
 * Checks which people a row of a file finds by ID number, address or name when some of the records
 * are archived.
 */
import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { PeopleCollection } from '#generated/services/people_collection';
import { testPlatform } from '../test-platform.ts';
import { peopleCollection } from './people-collection.ts';

// The row '1001' must find the stored '01001', and 'T.Lind' the stored 't.lind', so leading zeros
// and case don't count.
it.each([
  [{ studentId: '1001' }, ['left']],
  [{ email: 'T.Lind@home.example' }, ['left']],
  [{ firstName: 'Thea', lastName: 'Lind' }, ['left']],
  // These belong to somebody else now.
  [{ studentId: '01002' }, ['theo-lindqvist']],
  [{ firstName: 'Theo', lastName: 'Lindqvist' }, ['theo-lindqvist']],
  [{ studentId: '1003' }, []],
])('for %j in a file, finds %j', async (row, hashes) => {
  const { school, transport } = testPlatform([peopleCollection], { caller: 'helen-marchetti' });
  const { people } = school;
  const theo = { ...people.get('theo-lindqvist')!, studentId: '01002' };
  const left = { ...theo, isArchived: true, email: 't.lind@home.example' };
  people.set(theo.hash, theo);
  people.set('left', {
    ...left,
    hash: 'left',
    studentId: '01001',
    firstName: 'Thea',
    lastName: 'Lind',
  });
  // Spreads the variable, not the record stored as 'left', so this archived person shares Theo's
  // name and number 01002, yet those rows expect Theo alone.
  people.set('namesake', { ...left, hash: 'namesake', email: '' });

  const client = createClient(PeopleCollection, transport);
  const found = await client.getPeopleFromFile({ person: [row] });
  expect(found.people.map(({ personHash }) => personHash)).toEqual(hashes);
});
