import type { School } from '../school.ts';
import { addressReleased, personEmailChanged } from './people-events.ts';

/** Returns a list of recipients as it is after somebody's address has changed or left the lists. */
type Follow = (addresses: readonly string[]) => string[];

const replacing =
  (before: string, after: string): Follow =>
  addresses => {
    const current = addresses
      .filter(Boolean)
      .map(one => (one.toLowerCase() === before.toLowerCase() ? after : one));
    return [...new Set(current)].filter(Boolean);
  };

/** Lets a topic keep its lists of recipients up to date. Call it at the top level of a file. */
export function followAddresses(update: (school: School, follow: Follow) => void): void {
  personEmailChanged.on((school, { before, after }) =>
    update(school, replacing(before.email, after.email)),
  );
  addressReleased.on((school, { before }) => update(school, replacing(before.email, '')));
}
