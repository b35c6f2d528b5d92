import type { ModerationFilterType } from '#domain/moderation/moderation-status.ts';
import { Permission } from '#domain/role/permission.ts';
import { contentStore } from '../content/content-store.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import { isDormant } from '../stats/dormant-events.ts';
import { type ModerationCase, moderationCases, statusOf } from './moderation-cases.ts';
import { subjectOf } from './subject.ts';

const wasFlagged = ({ history }: ModerationCase) => history.some(({ findings }) => findings);
const wasReported = ({ history }: ModerationCase) =>
  history.some(({ status }) => status === 'REPORTED');
const isGone = (one: ModerationCase) => ['BLOCKED', 'DELETED'].includes(statusOf(one)!);

/** The cases that each tab of the moderation pages lists and counts. */
export const CASE_FILTERS: Record<ModerationFilterType, (one: ModerationCase) => boolean> = {
  ALL: wasFlagged,
  PUBLISHED: one => wasFlagged(one) && !isGone(one),
  DELETED: one => wasFlagged(one) && isGone(one),
  REPORTED: one => statusOf(one) === 'REPORTED',
  RESOLVED: one => wasReported(one) && !['REPORTED', 'BLOCKED'].includes(statusOf(one)!),
};

/** Returns the cases whose content the actor may see, in their school or in the whole region. */
export function casesFor(actor: SchoolActor, isGlobal = false) {
  requireRight(!isGlobal || actor.has(Permission.SUPERADMIN));
  const { schools: all } = actor.school.region;
  const schools = isGlobal ? all.filter(one => !isDormant(one)) : [actor.school];
  return schools.flatMap(school => {
    // Creates the content's seed data, which includes cases.
    contentStore(school);
    return [...moderationCases(school).values()].flatMap(one => {
      const subject = subjectOf(school, one);
      return subject?.maySee({ ...actor, school }) ? { ...one, school, subject } : [];
    });
  });
}
