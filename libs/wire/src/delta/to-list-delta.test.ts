import { expect, it } from 'vitest';
import { toListDelta } from './to-list-delta.ts';

it.each([
  ['nothing', 'abc', 'abc', '', ''],
  ['a removal', 'abc', 'ac', '1b', ''],
  ['an insertion among equal ones', 'aa', 'aaa', '', '2a'],
  ['a removal and a swap', 'abc', 'cb', '0a 1b 2c', '0c 1b'],
  ['the first of a list', '', 'a', '', '0a'],
])('describes %s', (_, before, after, erased, inserted) => {
  const { eraseInstruction, insertInstruction } = toListDelta(before.split(''), after.split(''));
  const erase = eraseInstruction.map(one => `${one.eraseOffset}${one.eraseString}`);
  const insert = insertInstruction.map(one => `${one.insertOffset}${one.insertString}`);
  expect([erase.join(' '), insert.join(' ')]).toEqual([erased, inserted]);
});
