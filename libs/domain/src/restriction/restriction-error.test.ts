/*
 * Checks the texts built for a refusal in two cases: a code without an entry, and NO_PARTY, which
 * alone has details.
 */
import { expect, it } from 'vitest';
import { describeRestrictionError } from './restriction-error.ts';

const WORDS = { verb: 'Assign', action: 'Assignment' };
const refusal = { personHash: 'mei', personName: 'Mei', message: '', noPartyInfos: [] };

it('falls back to the words of the action for an unknown code', () => {
  // With no entry for the code, heading and message are made from WORDS.
  expect(describeRestrictionError({ ...refusal, code: 'NEW' }, WORDS)).toEqual({
    heading: 'Assignment denied',
    title: 'Restriction denied',
    message: 'Assign denied',
    details: [],
  });
});

it('names the person and each conflicting group of a no-party refusal', () => {
  const noPartyInfos = [
    { partyName: 'One', conflictPersonNames: ['Al', 'Bo'] },
    { partyName: 'Two', conflictPersonNames: [] },
  ];
  const texts = describeRestrictionError({ ...refusal, code: 'NO_PARTY', noPartyInfos }, WORDS);
  expect(texts.message).toMatch(/^Mei is in/);
  // Two groups give four rows in order; a group without names keeps its row, with an empty value.
  expect(texts.details.map(([, value]) => value)).toEqual(['One', 'Al, Bo', 'Two', '']);
});
