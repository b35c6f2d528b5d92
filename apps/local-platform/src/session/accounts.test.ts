/*
 * Draws PINs for 5000 people of one region to check that they are distinct and well-formed, then
 * compares the first three with those of a second platform.
 */
import { expect, it } from 'vitest';
import { testPlatform } from '../test-platform.ts';
import { accounts } from './accounts.ts';

it('gives everybody a PIN of their own that cannot be derived from another one', () => {
  const pins = () => {
    const { pinOf } = accounts(testPlatform([]).school.region);
    return Array.from({ length: 5000 }, (_, index) => pinOf(`person-${index}`));
  };
  const all = pins();
  expect(new Set(all).size).toBe(all.length);
  expect(all.filter(pin => !/^62\d{6}$/.test(pin))).toEqual([]);
  expect(pins().slice(0, 3)).not.toEqual(all.slice(0, 3));
});
