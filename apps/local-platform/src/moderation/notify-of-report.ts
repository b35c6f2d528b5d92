/*
 * Tells the responsible people in a school that something was reported. A report by a person calls
 * notifyOfReport() directly, and the listener below calls it for published content whose case is
 * already open.
 */
import { Permission } from '#domain/role/permission.ts';
import { contentPublished } from '../content/content-store.ts';
import { type NotificationContent, notify } from '../notifications/notify.ts';
import { actorOf } from '../roles/actor-of.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { School } from '../school.ts';
import { type ModerationTarget, caseOf, statusOf } from './moderation-cases.ts';
import { subjectOf } from './subject.ts';

/** Notifies the managers who can see the content or the photo. */
export function notifyOfReport(school: School, target: Partial<ModerationTarget>): void {
  const subject = subjectOf(school, target);
  if (!subject) return;
  // The permission alone isn't enough: a person who may not see the subject gets no notification,
  // which would otherwise link to a page closed to them.
  const managers = [...school.people.values()].filter(
    person =>
      hasPermission(school, person, Permission.MODERATION_GET_REPORT_NOTIFICATIONS) &&
      subject.maySee(actorOf(school, person)),
  );
  const isComment = subject.placement?.content.typeString === 'comment';
  const what = subject.photo ? 'A photo' : isComment ? 'A comment' : 'Content';
  const notification: NotificationContent = {
    title: `${what} was reported`,
    body: 'Please review it.',
    action: { case: 'actionReportedContent', value: subject.link },
  };
  // The status is read when the callback runs, not now, so it yields no notification once the case
  // has been resolved or the content deleted through a new step.
  const isOpen = () => statusOf(caseOf(school, target)) === 'REPORTED';
  notify(school, managers, () => (isOpen() ? notification : undefined));
}

// A school that doesn't block flagged content publishes it, and the automatic moderation reports
// it.
contentPublished.on((school, placement) => {
  if (statusOf(caseOf(school, placement)) === 'REPORTED') notifyOfReport(school, placement);
});
