import { subHours } from 'date-fns/subHours';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { smallSorlaOf } from '../seed/small-sorlas.ts';

const MODULE_OF: Readonly<Record<string, ModuleToggleKey>> = {
  automatedConsequenceCount: 'trackingEnabled',
  behaviorCount: 'trackingEnabled',
  pointCount: 'trackingEnabled',
  checkinCount: 'checkinEnabled',
  eventCheckinCount: 'checkinEnabled',
  flexCheckinCount: 'flexTimeEnabled',
  flexRegistrationCount: 'flexTimeEnabled',
  hallPassCount: 'hallPassEnabled',
  postCount: 'communityEnabled',
};

/**
 * Whether it is a small seeded Sorla that nobody has opened. Creating the past records of all of
 * them would take seconds.
 */
export const isDormant = (school: School): boolean =>
  !!smallSorlaOf(school) && ![...school.region.openSchools.values()].includes(school);

/** Returns the events of such a Sorla for a counter, without creating its records. */
export function dormantEvents(name: string, school: School) {
  const module = MODULE_OF[name];
  const students = [...school.people.values()].filter(({ grade }) => grade);
  if (!module || !students.length || !smallSorlaOf(school)?.modules.includes(module)) return [];
  const random = createRandom(`${school.seededName} ${name}`);
  return Array.from({ length: random.below(2 * students.length) }, () => ({
    time: subHours(school.seededAt, random.below(30 * 24)),
    personHash: random.pick(students).hash,
  }));
}
