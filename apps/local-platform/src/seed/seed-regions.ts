import { EventEmitter } from 'node:events';
import type { Region } from '../region.ts';
import type { School } from '../school.ts';
import { SCHOOL_PLANS } from './school-plans.ts';
import { seedPeople } from './seed-people.ts';

/** All schools, in the middle of the day that `now` tells. */
export function seedRegions(now = new Date()): Region[] {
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
        now,
        people: seedPeople(plan, now, taken),
        changes: new EventEmitter().setMaxListeners(0),
      });
    }
    return region;
  });
}
