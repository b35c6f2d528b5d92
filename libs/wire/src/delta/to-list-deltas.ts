/**
 * Returns the changes that turn one list into the other. Send them one after the other, because the
 * backend chooses in which order it applies a single one. Insertions come first, so that nothing is
 * lost if the erasures fail. Empty entries of the old list stay where they are.
 */
export function toListDeltas(before: readonly string[], after: readonly string[]) {
  const insertInstruction: { insertOffset: bigint; insertString: string }[] = [];
  const eraseInstruction: { eraseOffset: bigint; eraseString: string }[] = [];
  const added: string[] = [];
  let next = 0;
  /** The position of the next old entry once everything so far is inserted, and nothing erased. */
  const offset = () => BigInt(next + insertInstruction.length);
  const eraseUntil = (index: number) => {
    for (; next < index; next++) {
      const eraseString = before[next]!;
      // The last one comes first, because an erasure moves all entries behind it.
      if (eraseString) eraseInstruction.unshift({ eraseOffset: offset(), eraseString });
    }
    for (const insertString of added.splice(0)) {
      insertInstruction.push({ insertOffset: offset(), insertString });
    }
  };
  for (const text of after) {
    const index = before.indexOf(text, next);
    if (index < 0) added.push(text);
    else {
      eraseUntil(index);
      next++;
    }
  }
  eraseUntil(before.length);
  return [
    ...(insertInstruction.length ? [{ insertInstruction }] : []),
    ...(eraseInstruction.length ? [{ eraseInstruction }] : []),
  ];
}
