import { clock } from './clock.ts';
import type { School } from './school.ts';

/**
 * Runs a job of a school at that time, or soon if it has passed. A school that was deleted in the
 * meantime writes to nobody, so its jobs are dropped. Returns a function that cancels the job.
 */
export const runLater = (school: School, time: Date, job: () => void): (() => void) =>
  clock.at(time, () => {
    if (school.region.schools.includes(school)) job();
  });
