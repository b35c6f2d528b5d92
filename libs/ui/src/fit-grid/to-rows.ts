/**
 * Distributes pictures with these aspect ratios over rows, in their order. A row ends when its
 * ratios add up to `minRatio`.
 */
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
