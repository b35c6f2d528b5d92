/*
 * Builds link arrays for the router. They start with '/', so they lead to the same page wherever
 * they are shown.
 */
import { SorlaManagerRoutes } from '#domain/sorla/sorla-manager-routes.ts';

const section = ['/', SorlaManagerRoutes.ROOT, SorlaManagerRoutes.BELL_SCHEDULE];

/** The links in the pages' alerts. */
export const BsLink = {
  TERMS: [...section, SorlaManagerRoutes.BELL_SCHEDULE_TERMS],
  SCHEDULES: [...section, SorlaManagerRoutes.BELL_SCHEDULE_SCHEDULES],
  ROSTERING: ['/', 'people', 'rostering'],
} as const;
