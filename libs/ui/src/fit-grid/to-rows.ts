/** Fills rows with pictures of these aspect ratios, in their order, until each is `minRatio` wide. */
export function toRows(ratios: readonly number[], minRatio: number): number[][] {
  const rows: number[][] = [];
  let width = Infinity;
  for (const [index, ratio] of ratios.entries()) {
    if (width >= minRatio) {
      rows.push([]);
      width = 0;
    }
    rows.at(-1)!.push(index);
    width += ratio;
  }
  return rows;
}
