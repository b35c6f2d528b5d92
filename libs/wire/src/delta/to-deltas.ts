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
 * Returns a change set for a request, as in `toDeltas({ name, phoneNumber: phone })`. An empty text
 * clears its field, and undefined leaves it unchanged. Only the day of a `Date` is sent.
 */
export function toDeltas<T extends object & { readonly [K in keyof T]: Changeable | undefined }>(
  changes: T,
): { [K in keyof T]: Delta<T[K]> } {
  const given = Object.entries<Changeable | undefined>(changes).filter(
    (change): change is [string, Changeable] => change[1] !== undefined,
  );
  return Object.fromEntries(given.map(([name, value]) => [name, toDelta(value)])) as {
    [K in keyof T]: Delta<T[K]>;
  };
}

function toDelta(value: Changeable): object {
  if (value instanceof Date) return { newDate: toDate(value) };
  if (typeof value === 'string') return { newString: value };
  return typeof value === 'number' ? { newInt32: value } : { newBool: value };
}
