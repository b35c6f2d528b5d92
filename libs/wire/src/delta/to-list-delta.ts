/**
 * Returns the change that turns one list into the other. Erasures are applied first, and refer to
 * positions in the old list. Insertions refer to positions in the new one.
 */
export function toListDelta(before: readonly string[], after: readonly string[]) {
  let start = 0;
  while (start < before.length && before[start] === after[start]) start++;
  let end = 0;
  const isShared = () => end < Math.min(before.length, after.length) - start;
  while (isShared() && before.at(-1 - end) === after.at(-1 - end)) end++;

  const middle = (list: readonly string[]) =>
    list
      .slice(start, list.length - end)
      .map((text, index) => ({ text, offset: BigInt(start + index) }));
  return {
    eraseInstruction: middle(before).map(({ text, offset }) => ({
      eraseOffset: offset,
      eraseString: text,
    })),
    insertInstruction: middle(after).map(({ text, offset }) => ({
      insertOffset: offset,
      insertString: text,
    })),
  };
}
