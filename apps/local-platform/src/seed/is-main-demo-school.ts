import type { School } from '../school.ts';
import { SCHOOL_PLANS } from './school-plans.ts';

/** The school where most demonstrations happen, and no other that takes its name. */
export const isMainDemoSchool = ({ isNew, name }: School): boolean =>
  !isNew && name === SCHOOL_PLANS.USA[0]!.name;
