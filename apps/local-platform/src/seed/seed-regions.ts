import { clock } from '../clock.ts';
import type { Region } from '../region.ts';
import type { School } from '../school.ts';
import { SCHOOL_PLANS } from './school-plans.ts';
import { seedPeople } from './seed-people.ts';

/** Creates all regions with their schools and people, as of `now`. */
export function seedRegions(now = clock.now()): Region[] {
  let lastId = 0;
  return Object.entries(SCHOOL_PLANS).map(([country, plans]) => {
    const taken = new Set<string>();
    const region: Region = {
      country: country as Region['country'],
      schools: [],
      openSchools: new Map<string, School>(),
    };
    for (const plan of plans) {
      region.schools.push({
        id: ++lastId,
        hash: plan.name.toLowerCase().replaceAll(' ', '-'),
        name: plan.name,
        region,
        seededAt: now,
        people: seedPeople(plan, now, taken),
      });
    }
    return region;
  });
}
