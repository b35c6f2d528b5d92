import { formatCount } from '#ui/text/format-count.ts';

const compact = new Intl.NumberFormat('en', { notation: 'compact', maximumFractionDigits: 0 });

/** Writes counts above 1000 in short form, such as "2k". */
export const numberize = (count = 0): string =>
  count > 1000 ? compact.format(count).toLowerCase() : formatCount(count);
