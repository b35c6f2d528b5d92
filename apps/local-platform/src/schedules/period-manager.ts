/*
 * Serves the school's general period list, which stays the same whatever schedule applies on a
 * date.
 */
import { PeriodManager } from '#generated/services/period_manager';
import { platformService } from '../platform-service.ts';
import { timetable } from './timetable.ts';

const access = { getPeriods: 'signed in' } as const;

export const periodManager = platformService(PeriodManager, access, school => ({
  getPeriods: () => ({ periods: timetable(school).periods }),
}));
