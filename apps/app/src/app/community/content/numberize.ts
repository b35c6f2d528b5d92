import { formatCount } from '#ui/text/format-count.ts';

/** Created when it is needed, because that takes long on an old phone. */
let compact: Intl.NumberFormat | undefined;

/** Writes counts above 1000 in short form, such as "2k". */
export function numberize(count = 0): string {
  if (count <= 1000) return formatCount(count);
  compact ??= new Intl.NumberFormat('en', { notation: 'compact', maximumFractionDigits: 0 });
  return compact.format(count).toLowerCase();
}
