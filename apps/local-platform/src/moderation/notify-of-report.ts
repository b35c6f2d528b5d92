import { Permission } from '#domain/role';
import { contentPublished } from '../content/content-store.ts';
import { maySee, rootOf } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { notify } from '../notifications/notify.ts';
import { actorOf } from '../roles/actor-of.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { School } from '../school.ts';
import { caseOf, statusOf } from './moderation-cases.ts';

/** Tells the managers who can see the content. A comment is opened by way of its content. */
export function notifyOfReport(school: School, placement: Placement): void {
  const managers = [...school.people.values()].filter(
    person =>
      hasPermission(school, person, Permission.MODERATION_GET_REPORT_NOTIFICATIONS) &&
      maySee(actorOf(school, person), placement),
  );
  const contentContextHash = rootOf(school, placement).contextHash;
  notify(school, managers, {
    title: `${placement.content.typeString === 'comment' ? 'A comment' : 'Content'} was reported`,
    body: 'Please review it.',
    action: { case: 'actionReportedContent', value: { contentContextHash } },
  });
}

// A school that does not block publishes flagged content, and the moderation reports it.
contentPublished.on((school, placement) => {
  if (statusOf(caseOf(school, placement)) === 'REPORTED') notifyOfReport(school, placement);
});
