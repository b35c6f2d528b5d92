import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { RepeatedStringDeltaSchema } from '#generated/delta';
import { toListDeltas } from './to-list-deltas.ts';

it.each([
  ['nothing', 'abc', 'abc', []],
  ['a removal', 'abc', 'ac', ['-1b']],
  ['an insertion among equal ones', 'aa', 'aaa', ['+2a']],
  ['the removal of one of two equal ones', 'aba', 'ab', ['-2a']],
  ['a replacement', 'abc', 'bxy', ['+3x +4y', '-2c -0a']],
  ['a removal and a swap', 'abc', 'cb', ['+3b', '-1b -0a']],
  ['the first of a list', '', 'a', ['+0a']],
  ['a replacement behind an empty entry', '_ab', 'ax', ['+3x', '-2b']],
])('describes %s', (_, before, after, changes) => {
  const old = before.split('').map(text => text.replace('_', ''));
  const deltas = toListDeltas(old, after.split('')).map(delta => {
    const { eraseInstruction, insertInstruction } = create(RepeatedStringDeltaSchema, delta);
    return [
      ...insertInstruction.map(one => `+${one.insertOffset}${one.insertString}`),
      ...eraseInstruction.map(one => `-${one.eraseOffset}${one.eraseString}`),
    ].join(' ');
  });
  expect(deltas).toEqual(changes);
});
