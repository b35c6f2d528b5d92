import { Code, ConnectError } from '@connectrpc/connect';
import type { RepeatedStringDelta } from '#generated/delta';

/** Erases entries by their position in the old list, or inserts them by their position in the new one. */
export function applyListDelta(
  list: readonly string[],
  delta: RepeatedStringDelta | undefined,
): string[] {
  const { eraseInstruction = [], insertInstruction = [] } = delta ?? {};
  if (eraseInstruction.length && insertInstruction.length) {
    throw new ConnectError('Insert and erase in two updates', Code.InvalidArgument);
  }
  // If the entry at the position differs, the list was changed meanwhile and the wrong entry would
  // be erased.
  if (eraseInstruction.some(one => list[Number(one.eraseOffset)] !== one.eraseString)) {
    throw new ConnectError('The list has changed', Code.FailedPrecondition);
  }
  const erased = new Set(eraseInstruction.map(({ eraseOffset }) => Number(eraseOffset)));
  const result = list.filter((_, index) => !erased.has(index));
  const inserts = insertInstruction.toSorted((a, b) => Number(a.insertOffset - b.insertOffset));
  for (const { insertOffset, insertString } of inserts) {
    result.splice(Number(insertOffset), 0, insertString);
  }
  return result;
}
