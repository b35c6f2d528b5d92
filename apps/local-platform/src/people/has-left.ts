import type { Person, School } from '../school.ts';

/** Whether an address belongs only to people who have left the school. It may also be nobody's. */
export const hasLeft = (school: School, address: string): boolean =>
  belongsOnlyTo(school, address, ({ isArchived }) => isArchived);

/** Whether somebody at the school has the address, and `matches` holds for everybody who has it. */
export function belongsOnlyTo(
  { people }: School,
  address: string,
  matches: (person: Person) => boolean,
): boolean {
  if (!address) return false;
  // An import asks for thousands of addresses, so this mustn't copy or convert anything per person.
  const wanted = address.toLowerCase();
  let isKnown = false;
  for (const person of people.values()) {
    if (person.email !== wanted) continue;
    if (!matches(person)) return false;
    isKnown = true;
  }
  return isKnown;
}
