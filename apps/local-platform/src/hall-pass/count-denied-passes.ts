import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { clock } from '../clock.ts';
import type { School } from '../school.ts';
import { allPasses } from './reported-passes.ts';

const COUNTED_DAYS = 30;

/** How many passes a no-party group has refused lately. Its link to the history shows the same days. */
export function countDeniedPasses(school: School, groupId: number): number {
  const since = subDays(startOfDay(clock.now()), COUNTED_DAYS);
  return allPasses(school).filter(
    pass => pass.deniedByNoParty === groupId && fromDateTime(pass.startDateTime!) >= since,
  ).length;
}
