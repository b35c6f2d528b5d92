/** Created for the first large number, because that takes long on an old phone. */
let thousands: Intl.NumberFormat | undefined;

/** Returns a text such as "1,284". Templates use the `number` pipe for this. */
export const formatCount = (count: number): string =>
  Number.isInteger(count) && Math.abs(count) < 1000
    ? String(count)
    : (thousands ??= new Intl.NumberFormat('en-US')).format(count);

/** Returns a text such as "1 pass" or "1,284 passes". */
export const pluralize = (count: number, one: string, many: string): string =>
  `${formatCount(count)} ${count === 1 ? one : many}`;
