const GAP = 4;
const MORE_TAG_WIDTH = 72;

/**
 * Returns how many tags of these widths fit on the lines, with room for a tag that counts the
 * others.
 */
export function countFittingTags(widths: readonly number[], width: number, maxLines: number) {
  let line = 1;
  let used = 0;
  for (const [index, tagWidth] of widths.entries()) {
    const isLastTag = index === widths.length - 1;
    const roomOn = (wanted: number) =>
      wanted === maxLines && !isLastTag ? width - MORE_TAG_WIDTH : width;
    const needed = used ? used + GAP + tagWidth : tagWidth;
    if (needed <= roomOn(line)) {
      used = needed;
    } else {
      line++;
      used = tagWidth;
      if (line > maxLines || (line === maxLines && tagWidth > roomOn(line))) return index;
    }
  }
  return widths.length;
}
