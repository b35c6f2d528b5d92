/*
 * Counts the stored refusals of one group from a moment derived from the platform's clock onward.
 */
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { deniedPassesSince } from '#domain/hall-pass/denied-passes-since.ts';
import { clock } from '../clock.ts';
import type { School } from '../school.ts';
import { allPasses } from './reported-passes.ts';

/** Returns how many passes a no-party group has refused lately. */
export function countDeniedPasses(school: School, groupId: number): number {
  const since = deniedPassesSince(clock.now());
  // The lower bound is inclusive, so a pass that starts exactly at it counts.
  return allPasses(school).filter(
    pass => pass.deniedByNoParty === groupId && fromDateTime(pass.startDateTime!) >= since,
  ).length;
}
