import { toDate } from '#domain/date/proto-date-converters.ts';

type Changeable = string | number | boolean | Date;

type Delta<T> = T extends string
  ? { newString: string }
  : T extends number
    ? { newInt32: number }
    : T extends boolean
      ? { newBool: boolean }
      : T extends Date
        ? { newDate: ReturnType<typeof toDate> }
        : undefined;

/**
 * A change set for the wire, as in `toDeltas({ name, phoneNumber: phone })`. An empty text clears its
 * field; a field that is undefined is left as it is. Of a `Date` only the day counts.
 */
export function toDeltas<T extends object & { readonly [K in keyof T]: Changeable | undefined }>(
  changes: T,
): { [K in keyof T]: Delta<T[K]> } {
  const told = Object.entries<Changeable | undefined>(changes).filter(
    (change): change is [string, Changeable] => change[1] !== undefined,
  );
  return Object.fromEntries(told.map(([name, value]) => [name, toDelta(value)])) as {
    [K in keyof T]: Delta<T[K]>;
  };
}

function toDelta(value: Changeable): object {
  if (value instanceof Date) return { newDate: toDate(value) };
  if (typeof value === 'string') return { newString: value };
  return typeof value === 'number' ? { newInt32: value } : { newBool: value };
}
