const NUMBER = new Intl.NumberFormat('en-US');

/** Returns a text such as "1,284". Templates use the `number` pipe for this. */
export const formatCount = (count: number): string => NUMBER.format(count);

/** Returns a text such as "1 pass" or "1,284 passes". */
export const pluralize = (count: number, one: string, many: string): string =>
  `${formatCount(count)} ${count === 1 ? one : many}`;
