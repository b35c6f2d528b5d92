import type { School } from '../school.ts';
import { SCHOOL_PLANS } from './school-plans.ts';

/** Whether this is the seeded school for most demonstrations. A new school may have the same name. */
export const isMainDemoSchool = ({ isNew, seededName }: School): boolean =>
  !isNew && seededName === SCHOOL_PLANS.USA[0]!.name;
