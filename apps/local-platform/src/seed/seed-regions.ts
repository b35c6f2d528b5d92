import { clock } from '../clock.ts';
import type { Region } from '../region.ts';
import type { School } from '../school.ts';
import { SCHOOL_PLANS } from './school-plans.ts';
import { seedPeople } from './seed-people.ts';
import { SMALL_SORLAS } from './small-sorlas.ts';

/** Creates all regions with their schools and people, relative to `now`. */
export function seedRegions(now = clock.now()): Region[] {
  let lastId = 0;
  return Object.entries(SCHOOL_PLANS).map(([country, plans]) => {
    const taken = new Set<string>();
    const region: Region = {
      country: country as Region['country'],
      schools: [],
      openSchools: new Map<string, School>(),
    };
    const demos = plans.map(plan => ({ plan, id: ++lastId }));
    for (const { plan, id } of country === 'USA' ? [...demos, ...SMALL_SORLAS] : demos) {
      const people = seedPeople(plan, now, taken);
      region.schools.push({
        id,
        hash: plan.name.toLowerCase().replaceAll(' ', '-'),
        seededName: plan.name,
        region,
        isNew: !people.size,
        seededAt: now,
        people,
      });
    }
    return region;
  });
}
