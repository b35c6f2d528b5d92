/*
 * Handles reports of content and gallery photos, the decisions of moderators about them, and the
 * figures on the moderation pages. The methods that change something first look up the subject and
 * check what the actor may do, then append a step to the target's case. The last step is the
 * current status, so nothing else has to be updated when a report is resolved. The reading methods
 * take the visible cases from casesFor() and sort them with CASE_FILTERS.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import {
  MODERATION_FILTER_TYPES,
  type ModerationFilterType,
} from '#domain/moderation/moderation-status.ts';
import { Permission } from '#domain/role/permission.ts';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { callerOf } from '../caller.ts';
import { noSuchContent, requireLive } from '../content/may-see.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import { CASE_FILTERS, casesFor } from './cases-for.ts';
import { type ModerationTarget, caseOf, recordStep, statusOf } from './moderation-cases.ts';
import { notifyOfReport } from './notify-of-report.ts';
import { type Subject, actingOn, subjectOf } from './subject.ts';

const access = {
  report: [Permission.CONTENT_REPORT_CREATE],
  resolve: [Permission.CONTENT_REPORTS_MANAGE],
  override: [Permission.CONTENT_MODERATION_OVERRIDE],
  retrieveReportedUgc: [Permission.CONTENT_REPORTS_MANAGE],
  retrieveStats: [Permission.CONTENT_REPORTS_MANAGE],
} as const;

export const contentReportManager = platformService(ContentReportManager, access, school => ({
  report({ contextHash, galleryPhotoUuid, reasonIndex, comment }, context) {
    const actor = actorOf(school, callerOf(context));
    const target = { contextHash, galleryPhotoUuid };
    const { placement, state } = requireSubject(actor, target);
    // A placement is checked through requireLive(), whereas a photo only has its own state to
    // check.
    if (placement) requireLive(actor, contextHash);
    else if (state !== 'live') throw noSuchContent();
    // This has to be read before recordStep(), which makes the status REPORTED. Further reports of
    // an open case are added to its history without another notification, but a report after a
    // resolution notifies again.
    const isNew = statusOf(caseOf(school, target)) !== 'REPORTED';
    const personHash = actor.person.hash;
    recordStep(school, target, { status: 'REPORTED', personHash, reasonIndex, comment });
    if (isNew) notifyOfReport(school, target);
    return {};
  },

  resolve(target, context) {
    // For a super administrator this may switch to another school, so the steps below use
    // `actor.school` instead of `school`.
    const actor = actingOn(actorOf(school, callerOf(context)), target);
    // Another moderator may have deleted it meanwhile.
    if (requireSubject(actor, target).state !== 'live') throw noSuchContent();
    // If the case is not open, the call succeeds without adding a second RESOLVED step.
    if (statusOf(caseOf(actor.school, target)) === 'REPORTED') {
      recordStep(actor.school, target, { status: 'RESOLVED', personHash: actor.person.hash });
    }
    return {};
  },

  override({ contextHash, galleryPhotoUuid }, context) {
    const target = { contextHash, galleryPhotoUuid };
    const actor = actingOn(actorOf(school, callerOf(context)), target);
    const subject = subjectOf(actor.school, target);
    if (!subject) throw noSuchContent();
    // Authors may publish their blocked content, but can't undo a deletion.
    requireRight(
      (subject.authorHash === actor.person.hash && subject.state !== 'deleted') ||
        (actor.has(Permission.CONTENT_REPORTS_MANAGE) && subject.maySee(actor)),
    );
    // Content that is already live gets no step. The check for newer content comes before
    // recordStep(), so that a refused override leaves no trace in the history.
    if (subject.state !== 'live') {
      if (subject.isOutdated()) {
        throw new ConnectError('Something newer has replaced this', Code.FailedPrecondition);
      }
      recordStep(actor.school, target, { status: 'PUBLISHED', personHash: actor.person.hash });
      subject.release();
    }
    return {};
  },

  retrieveReportedUgc: (_, context) => ({
    ugc: casesFor(actorOf(school, callerOf(context))).filter(CASE_FILTERS.REPORTED),
  }),

  retrieveStats({ global }, context) {
    const cases = casesFor(actorOf(school, callerOf(context)), global);
    const count = (type: ModerationFilterType) => cases.filter(CASE_FILTERS[type]).length;
    // The share of all flagged cases: with 8 flagged and 2 of them gone, DELETED is 25 and
    // PUBLISHED is 75. Without flagged cases the divisor is 1, which gives 0 instead of NaN.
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

function requireSubject(actor: SchoolActor, target: Partial<ModerationTarget>): Subject {
  const subject = subjectOf(actor.school, target);
  // Hidden and nonexistent subjects give the same error, so the caller can't tell them apart.
  if (subject?.maySee(actor)) return subject;
  throw noSuchContent();
}
