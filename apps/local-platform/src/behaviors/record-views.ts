/*
 * Turns stored behaviors and consequences into the messages that clients receive, without changing
 * the records. Hashes of people become ID numbers and person views, dates become DateTime
 * messages, and the type is attached without its managers' fields. Both views return the record
 * beside its `manuallyUpdatedAt`: the update calls send the pair, while lists and single reads
 * take only the inner record.
 */
import { ConsequenceStatus } from '#domain/behavior/consequence-rules.ts';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import type { ConsequenceType, PbisType } from '#generated/pbis';
import { clock } from '../clock.ts';
import { personView, publicPersonView } from '../people/person-view.ts';
import { reportPerson } from '../reports/report-person.ts';
import type { School } from '../school.ts';
import { behaviorTypes, consequenceTypes } from './behavior-types.ts';
import {
  type StoredBehavior,
  type StoredConsequence,
  originOf,
  statusOf,
} from './stored-records.ts';

/** Returns the type without the fields that only its managers may read. */
export const publicType = <T extends PbisType | ConsequenceType>(type: T): T => ({
  ...type,
  adminEmail: [],
  emailTemplate: undefined,
  smsTemplate: undefined,
  restriction: undefined,
});

/** Students read their records. So they receive their own ID number, but not that of a student leader. */
function personOf(school: School, hash = '', toView: typeof publicPersonView = publicPersonView) {
  // If nobody is found under the hash, the ID is 0 and there is no view, so a record stays
  // readable without its person.
  const person = school.people.get(hash);
  return { id: person ? reportPerson(school, person).id : 0, view: person && toView(person) };
}

/**
 * The points come from the record and not from the type, so they can differ from those in the
 * attached type if that has changed since.
 */
export function behaviorView(school: School, behavior: StoredBehavior) {
  const { id, note, typeId, points, imported, currentClass, manuallyUpdatedAt } = behavior;
  const recipient = personOf(school, behavior.studentHash, personView);
  const creator = personOf(school, behavior.issuedBy);
  return {
    behavior: {
      id,
      points,
      imported,
      currentClass,
      sorlaId: school.id,
      message: note,
      pbisTypeId: typeId,
      type: plainMessage(publicType(behaviorTypes(school).recorded(typeId))),
      recipientId: recipient.id,
      recipient: recipient.view,
      createdBy: creator.id,
      creator: creator.view,
      createdAt: toDateTime(behavior.issuedAt),
      currentClasses: currentClass ? [currentClass] : [],
    },
    manuallyUpdatedAt: manuallyUpdatedAt && toDateTime(manuallyUpdatedAt),
  };
}

export function consequenceView(school: School, consequence: StoredConsequence) {
  const { id, typeId, note, completeBy, completedAt, manuallyUpdatedAt } = consequence;
  const student = personOf(school, consequence.studentHash, personView);
  // A consequence from an automation or an overdue action is recorded without an issuer.
  const issuer = personOf(school, consequence.issuedBy);
  const completer = personOf(school, consequence.completedBy);
  // The status is worked out at each reading and not stored, so it can change with time alone.
  // `complete` is derived from it, and the two can't disagree.
  const status = statusOf(consequence, clock.now());
  return {
    consequence: {
      id,
      typeId,
      status,
      sorlaId: school.id,
      notes: note,
      ...originOf(consequence),
      type: plainMessage(publicType(consequenceTypes(school).recorded(typeId))),
      issuedTo: student.id,
      issuedToPerson: student.view,
      issuedBy: issuer.id,
      issuedByPerson: issuer.view,
      issuedAt: toDateTime(consequence.issuedAt),
      completeBy: completeBy && toDateTime(completeBy),
      complete: status === ConsequenceStatus.COMPLETE,
      completedAt: completedAt && toDateTime(completedAt),
      completedBy: completer.id,
      completedByPerson: completer.view,
      overdueActionType: consequence.overdueActionType ?? '',
    },
    manuallyUpdatedAt: manuallyUpdatedAt && toDateTime(manuallyUpdatedAt),
  };
}
