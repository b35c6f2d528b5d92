import type { School } from '../school.ts';

/** Whether an address belongs only to people who have left the school. It may also be nobody's. */
export function hasLeft({ people }: School, address: string): boolean {
  if (!address) return false;
  // An import asks for thousands of addresses, so this mustn't copy or convert anything per person.
  const wanted = address.toLowerCase();
  let isKnown = false;
  for (const { email, isArchived } of people.values()) {
    if (email !== wanted) continue;
    if (!isArchived) return false;
    isKnown = true;
  }
  return isKnown;
}
