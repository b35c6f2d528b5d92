import type { ValueOf } from '../type/value-of.ts';

/**
 * How a person's name is shown. Each role has its own format. The numbers are those of the wire.
 */
export const DisplayNameFormat = {
  FIRST_L: 0,
  LAST_F: 1,
  FIRST_LAST: 2,
  LAST_FIRST: 3,
  F_LAST: 4,
  L_FIRST: 5,
} as const;
export type DisplayNameFormat = ValueOf<typeof DisplayNameFormat>;

const arrange: Record<DisplayNameFormat, (first: string, last: string) => string[]> = {
  [DisplayNameFormat.FIRST_L]: (first, last) => [first, initial(last)],
  [DisplayNameFormat.LAST_F]: (first, last) => [last, initial(first)],
  [DisplayNameFormat.FIRST_LAST]: (first, last) => [first, last],
  [DisplayNameFormat.LAST_FIRST]: (first, last) => [last, first],
  [DisplayNameFormat.F_LAST]: (first, last) => [initial(first), last],
  [DisplayNameFormat.L_FIRST]: (first, last) => [initial(last), first],
};

export function formatDisplayName(
  firstName: string | undefined,
  lastName: string | undefined,
  format: DisplayNameFormat,
): string {
  if (!(format in arrange)) {
    console.warn(`DisplayNameFormat.format unknown format (${format}) defaulting to FIRST_L`);
    format = DisplayNameFormat.FIRST_L;
  }
  return arrange[format](recase(firstName), recase(lastName)).filter(Boolean).join(' ');
}

/** "o'brien-SMITH" becomes "O'Brien-Smith". */
function recase(name = ''): string {
  return name
    .trim()
    .replace(
      /([\p{L}\p{N}_])([\p{L}\p{M}\p{N}_]*)/gu,
      (_, first: string, rest: string) => first.toUpperCase() + rest.toLowerCase(),
    );
}

function initial(name: string): string {
  return /^./u.exec(name)?.[0] ?? '';
}
