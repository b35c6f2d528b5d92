import {
  PARENT_NOTICE_DEFAULT_BODY,
  ParentNoticeTemplate,
} from '#domain/behavior/parent-notice.ts';
import type { NotificationType } from '#domain/notification/notification-type.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { escapeHtml, toPlainText } from '../escape-html.ts';
import { notify } from '../notifications/notify.ts';
import { outbox } from '../outbox.ts';
import { personFiles } from '../people/person-files.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { School } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import type { StoredRecord } from './stored-records.ts';

const ICONS: Partial<Record<NotificationType, string>> = {
  BM_PRAISE: 'sl-praise',
  BM_GUIDANCE: 'sl-guidance',
  BM_CONSEQUENCE_PRAISE: 'sl-consequence-praise',
  BM_CONSEQUENCE_GUIDANCE: 'sl-consequence-guidance',
};

/**
 * Replaces each `${name}` once, so a placeholder inside a value stays text. Unknown names stay
 * unchanged.
 */
export function fillTemplate(template: string, values: Record<string, string | number>): string {
  return template.replace(/\$\{(\w+)\}/g, (placeholder, name: string) =>
    Object.hasOwn(values, name) ? String(values[name]) : placeholder,
  );
}

/** Whether an address belongs only to people who have left the school. It may also be nobody's. */
function hasLeft({ people }: School, address: string): boolean {
  const holders = [...people.values()].filter(({ email }) => email === address.toLowerCase());
  return holders.length > 0 && holders.every(({ isArchived }) => isArchived);
}

/** Notifies the student, and the parents and administrators if the type asks for it. */
export function sendNotices(
  school: School,
  type: PbisType | ConsequenceType,
  { studentHash, issuedBy = '', note }: StoredRecord,
  notificationType: NotificationType,
): void {
  const student = school.people.get(studentHash)!;
  const assigner = school.people.get(issuedBy);
  notify(school, [student], {
    notificationType,
    title: escapeHtml(type.name),
    body: escapeHtml(note),
    iconUrl: ICONS[notificationType] ?? '',
  });

  const values = {
    firstName: student.firstName,
    lastName: student.lastName,
    typeName: type.name,
    sorlaName: sorlaRecord(school).name,
    note,
    assigner: assigner ? displayNameOf(assigner) : sorlaRecord(school).name,
    points: type.points,
  };
  // The outbox contains plain text and escapes it when it is shown, so remove the markup before
  // values are inserted.
  const body = (type.emailTemplate?.body || PARENT_NOTICE_DEFAULT_BODY).replace(
    /<\/p>|<br>/g,
    '\n',
  );
  const mail = {
    subject: fillTemplate(type.emailTemplate?.subject || ParentNoticeTemplate.SUBJECT, values),
    text: fillTemplate(toPlainText(body), values).trim(),
  };
  const sms = {
    subject: 'Text message',
    text: fillTemplate(type.smsTemplate?.body || ParentNoticeTemplate.BODY, values),
  };
  const { parentEmail, parentPhone, disableParentNotification } =
    personFiles(school).fileOf(student);
  const addresses = [
    ...(type.sendParentEmail && !disableParentNotification ? parentEmail : []),
    ...(type.sendAdminEmail ? type.adminEmail : []),
  ];
  const sendsSms =
    type.sendParentSms && !disableParentNotification && getSetting(school, 'ENABLE_SMS');
  outbox(school.region).unshift(
    ...[...new Set(addresses)]
      .filter(one => one && !hasLeft(school, one))
      .map(to => ({ to, ...mail })),
    ...(sendsSms ? parentPhone.map(to => ({ to, ...sms })) : []),
  );
}
