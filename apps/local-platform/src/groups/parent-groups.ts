import { schoolData } from '../school.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';

/** The schools of a district's Sorla; any other Sorla has none. */
export const parentGroups = schoolData(({ name, region }) => {
  const plan = SCHOOL_PLANS[region.country].find(one => one.name === name);
  return (plan?.parentGroups ?? []).map(hash => ({ hash, name: toName(hash) }));
});

const toName = (hash: string) =>
  hash.replaceAll('-', ' ').replace(/\b\w/g, letter => letter.toUpperCase());
