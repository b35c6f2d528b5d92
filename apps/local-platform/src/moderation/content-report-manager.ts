import { Code, ConnectError } from '@connectrpc/connect';
import { MODERATION_FILTER_TYPES, type ModerationFilterType } from '#domain/moderation';
import { Permission } from '#domain/role';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { callerOf } from '../caller.ts';
import { contentStore, release } from '../content/content-store.ts';
import { actingAt, isAuthor, maySee, requireLive, requireVisible } from '../content/may-see.ts';
import { platformService } from '../platform-service.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import { CASE_FILTERS, casesFor } from './cases-for.ts';
import { caseOf, recordStep, statusOf } from './moderation-cases.ts';
import { notifyOfReport } from './notify-of-report.ts';

const access = {
  report: [Permission.CONTENT_REPORT_CREATE],
  resolve: [Permission.CONTENT_REPORTS_MANAGE],
  override: [Permission.CONTENT_MODERATION_OVERRIDE],
  retrieveReportedUgc: [Permission.CONTENT_REPORTS_MANAGE],
  retrieveStats: [Permission.CONTENT_REPORTS_MANAGE],
} as const;

export const contentReportManager = platformService(ContentReportManager, access, school => ({
  report({ contextHash, reasonIndex, comment }, context) {
    const caller = callerOf(context);
    const placement = requireLive(actorOf(school, caller), contextHash);
    const isNew = statusOf(caseOf(school, placement)) !== 'REPORTED';
    const step = { status: 'REPORTED', personHash: caller.hash, reasonIndex, comment } as const;
    recordStep(school, { contextHash }, step);
    if (isNew) notifyOfReport(school, placement);
    return {};
  },

  resolve({ contextHash }, context) {
    const actor = actingAt(actorOf(school, callerOf(context)), contextHash);
    const placement = requireVisible(actor, contextHash);
    if (statusOf(caseOf(actor.school, placement)) === 'REPORTED') {
      recordStep(actor.school, placement, { status: 'RESOLVED', personHash: actor.person.hash });
    }
    return {};
  },

  override({ contextHash }, context) {
    const actor = actingAt(actorOf(school, callerOf(context)), contextHash);
    const placement = contentStore(actor.school).placements.get(contextHash);
    if (!placement) throw new ConnectError('No such content', Code.NotFound);
    // Authors may publish what was blocked, but not undo a deletion.
    requireRight(
      (isAuthor(actor, placement.content) && placement.state !== 'deleted') ||
        (actor.has(Permission.CONTENT_REPORTS_MANAGE) && maySee(actor, placement)),
    );
    if (placement.state !== 'live') {
      recordStep(actor.school, placement, { status: 'PUBLISHED', personHash: actor.person.hash });
      release(actor.school, placement);
    }
    return {};
  },

  retrieveReportedUgc: (_, context) => ({
    ugc: casesFor(actorOf(school, callerOf(context))).filter(CASE_FILTERS.REPORTED),
  }),

  retrieveStats({ global }, context) {
    const cases = casesFor(actorOf(school, callerOf(context)), global);
    const count = (type: ModerationFilterType) => cases.filter(CASE_FILTERS[type]).length;
    const percent = (type: ModerationFilterType) => (100 * count(type)) / (count('ALL') || 1);
    const values = {
      ALL: count('ALL'),
      PUBLISHED: percent('PUBLISHED'),
      DELETED: percent('DELETED'),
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
