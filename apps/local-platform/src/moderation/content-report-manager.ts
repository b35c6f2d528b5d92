import { Code, ConnectError } from '@connectrpc/connect';
import { MODERATION_FILTER_TYPES, type ModerationStatus } from '#domain/moderation';
import { Permission } from '#domain/role';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { callerOf } from '../caller.ts';
import { contentStore, release } from '../content/content-store.ts';
import { isAuthor, maySee, requireLive, requireVisible } from '../content/may-see.ts';
import { platformService } from '../platform-service.ts';
import { isDormant } from '../stats/dormant-events.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { caseOf, moderationCases, recordStep, statusOf } from './moderation-cases.ts';

const access = {
  report: [Permission.CONTENT_REPORT_CREATE],
  resolve: [Permission.CONTENT_REPORTS_MANAGE],
  override: [Permission.CONTENT_MODERATION_OVERRIDE],
  retrieveReportedUgc: [Permission.CONTENT_REPORTS_MANAGE],
  retrieveStats: [Permission.CONTENT_REPORTS_MANAGE],
} as const;

/** The school's cases whose content the actor may see. */
function casesFor(actor: SchoolActor, school: School = actor.school) {
  const { placements } = contentStore(school);
  return [...moderationCases(school).values()].filter(({ contextHash }) => {
    const placement = placements.get(contextHash);
    return !placement || maySee({ ...actor, school }, placement);
  });
}

export const contentReportManager = platformService(ContentReportManager, access, school => ({
  report({ contextHash, reasonIndex, comment }, context) {
    const caller = callerOf(context);
    requireLive(actorOf(school, caller), contextHash);
    const step = { status: 'REPORTED', personHash: caller.hash, reasonIndex, comment } as const;
    recordStep(school, { contextHash }, step);
    return {};
  },

  resolve({ contextHash }, context) {
    const caller = callerOf(context);
    requireVisible(actorOf(school, caller), contextHash);
    if (statusOf(caseOf(school, { contextHash })) === 'REPORTED') {
      recordStep(school, { contextHash }, { status: 'RESOLVED', personHash: caller.hash });
    }
    return {};
  },

  override({ contextHash }, context) {
    const actor = actorOf(school, callerOf(context));
    const placement = contentStore(school).placements.get(contextHash);
    if (!placement) throw new ConnectError('No such content', Code.NotFound);
    // Authors may publish what was blocked, but not undo a deletion.
    requireRight(
      (isAuthor(actor, placement.content) && placement.state !== 'deleted') ||
        (actor.has(Permission.CONTENT_REPORTS_MANAGE) && maySee(actor, placement)),
    );
    if (placement.state !== 'live') {
      recordStep(school, { contextHash }, { status: 'PUBLISHED', personHash: actor.person.hash });
      release(school, placement);
    }
    return {};
  },

  retrieveReportedUgc: (_, context) => ({
    ugc: casesFor(actorOf(school, callerOf(context))).filter(one => statusOf(one) === 'REPORTED'),
  }),

  retrieveStats({ global }, context) {
    const actor = actorOf(school, callerOf(context));
    requireRight(!global || actor.has(Permission.SUPERADMIN));
    const schools = global ? school.region.schools.filter(one => !isDormant(one)) : [school];
    const statuses = schools.flatMap(one => casesFor(actor, one)).map(statusOf);
    const count = (...wanted: ModerationStatus[]) =>
      statuses.filter(status => wanted.includes(status!)).length;
    const percent = (part: number) => (100 * part) / (statuses.length || 1);
    const values = {
      ALL: statuses.length,
      PUBLISHED: percent(count('PUBLISHED')),
      DELETED: percent(count('DELETED', 'BLOCKED')),
      REPORTED: count('REPORTED'),
      RESOLVED: count('RESOLVED'),
    };
    return {
      stat: MODERATION_FILTER_TYPES.map((type, reportStat) => ({
        reportStat,
        value: values[type],
      })),
    };
  },
}));
