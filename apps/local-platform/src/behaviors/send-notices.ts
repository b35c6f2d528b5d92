import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import {
  PARENT_NOTICE_DEFAULT_BODY,
  ParentNoticeTemplate,
} from '#domain/behavior/parent-notice.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { escapeHtml, toPlainText } from '../escape-html.ts';
import { distinctAddresses, reachableAddresses } from '../notifications/is-reachable.ts';
import { type NotificationContent, notify } from '../notifications/notify.ts';
import { outbox } from '../outbox.ts';
import { hasLeft } from '../people/has-left.ts';
import { personFiles } from '../people/person-files.ts';
import { displayNameOf } from '../people/person-view.ts';
import { type School, schoolData } from '../school.ts';
import { isQuotaUsedUp, sendTexts } from '../sms/send-texts.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { behaviorRecords } from './behavior-records.ts';
import { behaviorTypes, consequenceTypes } from './behavior-types.ts';
import { type AnyRecord, isBehavior } from './stored-records.ts';

const ICONS = {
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

/** The type of a record, and the notification for it. */
function typeOf(school: School, record: AnyRecord) {
  const types = isBehavior(record) ? behaviorTypes(school) : consequenceTypes(school);
  const type: PbisType | ConsequenceType = types.recorded(record.typeId);
  const isGuidance = type.categoryId === BehaviorCategory.GUIDANCE;
  const praise = isBehavior(record) ? 'BM_PRAISE' : 'BM_CONSEQUENCE_PRAISE';
  const guidance = isBehavior(record) ? 'BM_GUIDANCE' : 'BM_CONSEQUENCE_GUIDANCE';
  return { type, notificationType: isGuidance ? guidance : praise } as const;
}

/** The student's notification. Without the deleted records, and undefined if none is left. */
function describe(school: School, records: readonly AnyRecord[]): NotificationContent | undefined {
  const { behaviors, consequences } = behaviorRecords(school);
  const kept = records.filter(
    one => (isBehavior(one) ? behaviors : consequences).byId.get(one.id) === one,
  );
  if (!kept[0]) return undefined;
  const { type, notificationType } = typeOf(school, kept[0]);
  return {
    notificationType,
    title: escapeHtml(timesName(type.name, kept.length)),
    body: escapeHtml(kept[0].note),
    iconUrl: ICONS[notificationType],
  };
}

const timesName = (name: string, count: number) => (count > 1 ? `${name} (${count} times)` : name);

/** The behaviors from check-ins about which mails were sent, as in "checkin:17 7". */
const mailed = schoolData(() => new Set<string>());

/** Whether a check-in that was corrected, and then corrected back, has recorded the behavior again. */
function wasMailed(school: School, record: AnyRecord): boolean {
  if (!isBehavior(record) || !record.source) return false;
  const key = `${record.source} ${record.typeId}`;
  const isKnown = mailed(school).has(key);
  mailed(school).add(key);
  return isKnown;
}

/**
 * Notifies the student, and the parents and administrators if the type asks for it. Several records
 * of one student and type, as an import creates them, cause a single notice.
 */
export function sendNotices(school: School, records: readonly AnyRecord[]): void {
  const [record] = records;
  if (!record) return;
  const { studentHash, issuedBy = '', note } = record;
  const { type } = typeOf(school, record);
  const student = school.people.get(studentHash);
  // Somebody may have been deleted during an import.
  if (!student) return;
  const assigner = school.people.get(issuedBy);
  notify(school, [student], () => describe(school, records));
  if (wasMailed(school, record)) return;

  const values = {
    firstName: student.firstName,
    lastName: student.lastName,
    typeName: timesName(type.name, records.length),
    sorlaName: sorlaRecord(school).name,
    note,
    assigner: assigner ? displayNameOf(assigner) : sorlaRecord(school).name,
    points: type.points * records.length,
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
  const { fileOf, phonesForTexts } = personFiles(school);
  const { parentEmail, disableParentNotification } = fileOf(student);
  const parents = parentEmail.filter(one => !hasLeft(school, one));
  const addresses = distinctAddresses([
    ...(type.sendParentEmail && !disableParentNotification ? parents : []),
    ...(type.sendAdminEmail ? reachableAddresses(school, type.adminEmail, 'behavior') : []),
  ]);
  const sendsSms =
    type.sendParentSms &&
    !disableParentNotification &&
    getSetting(school, 'ENABLE_SMS') &&
    !isQuotaUsedUp(school);
  if (sendsSms) {
    sendTexts(
      school,
      phonesForTexts(student).map(to => ({ to, ...sms })),
    );
  }
  outbox(school.region).unshift(...addresses.map(to => ({ to, ...mail })));
}
