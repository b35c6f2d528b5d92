/*
 * Turns a refusal code from the backend into the texts that a person reads. A refusal arrives as a
 * protobuf message, is reduced to a plain record by restrictionErrorFromProto, and is then worded
 * by describeRestrictionError, which looks its code up in one table. Codes stay plain strings
 * along the way, so a code without an entry still passes through and ends in general wording. A
 * separate list of codes decides whether staff may register the person all the same.
 */
import type { RestrictionError } from '#generated/flex_time';

interface RestrictionText {
  /** The short reason, for a summary row or a dialog's subtitle. */
  readonly title: string;
  /**
   * A whole sentence, except for NO_PARTY: that text starts at its verb and needs a person's name
   * in front, so take it from refusalMessage instead of showing it directly.
   */
  readonly message: string;
  /** The heading of a refusal dialog. Without it the dialog says "<action> denied". */
  readonly header?: string;
}

/**
 * Sets no header, so these refusals get the heading made from the caller's action, such as
 * "Assignment denied".
 */
const limitedTo = (title: string, whom: string): RestrictionText => ({
  title,
  message: `This is only for ${whom}.`,
});

/**
 * Shared by ALREADY_ATTENDED and ALREADY_INSIDE, so an edit here changes the wording of both.
 */
const atEvent: RestrictionText = {
  title: 'Already checked in',
  message: 'There is a check in to this event already.',
  header: 'Already checked in',
};

// prettier-ignore
const TEXTS = {
  ROLE: limitedTo('Role restriction', 'people with certain roles'),
  GRADE: limitedTo('Grade restriction', 'students in certain grades'),
  STICKER: limitedTo('Sticker restriction', 'people with certain ID stickers'),
  GROUP: limitedTo('Group restriction', 'members of certain groups'),
  USER_LIST: limitedTo('User list restriction', 'people on certain lists'),
  MEMBERSHIP_LIST: limitedTo('Not on the list', 'the people on its list'),
  CHECKIN_REASON: limitedTo('Earlier check in missing', 'people who first checked in elsewhere today'),
  NO_ACCESS: { title: 'No access', message: 'This person is on the "No Access" list.', header: 'No access' },
  INACTIVE_REASON: { title: 'Reason is inactive', message: 'This check in reason is switched off.' },
  GONE: { title: 'No longer here', message: 'This person has left the school.' },
  ALREADY_CHECKED_IN: { title: 'Already checked in', message: 'Only one check in a day is allowed.', header: 'Already checked in' },
  NOT_CHECKED_IN: { title: 'Not checked in', message: 'There is no check in to end.', header: 'Not checked in' },
  CHECKOUT_NOT_ALLOWED: { title: 'No check outs', message: 'This reason does not allow check outs.' },
  EVENT_CANCELLED: { title: 'Event cancelled', message: 'This event was cancelled.' },
  EVENT_NOT_OPEN: { title: 'Not open', message: 'Check in opens an hour before the event and closes when it ends.' },
  WRONG_CODE: { title: 'Wrong code', message: 'This is not the code of the event.' },
  NO_TICKET: { title: 'No ticket', message: 'This event needs a ticket.', header: 'No ticket' },
  ALREADY_ATTENDED: atEvent,
  ALREADY_INSIDE: atEvent,
  NO_PARTY: { title: 'No party group', message: 'is in a no party group with someone who is already there.', header: 'No party conflict' },
  NO_REGISTRATION: { title: 'No registration list', message: 'This person is on the "No Registration List".', header: 'No registration' },
  NO_SEATS: { title: 'No seats left', message: 'This activity has no seats left.', header: 'Activity is full' },
  NOT_A_STUDENT: { title: 'Not a student', message: 'Only students can take part in activities.' },
  OTHER_SCHOOL: limitedTo('School restriction', "students of the teacher's school"),
  NO_HOMEROOM: { title: 'No homeroom activity', message: 'The homeroom teacher has no activity in this period.' },
  REGISTERED_ELSEWHERE: { title: 'Registered to another activity', message: 'This student is already registered to another activity.' },
  ASSIGNED_ELSEWHERE: { title: 'Assigned to another activity', message: 'Only an administrator can replace an assignment.', header: 'Already assigned' },
  REGISTRATION_CLOSED: { title: 'Registration is closed', message: 'Registrations for this activity can no longer be changed.' },
  NOT_REGISTERED: { title: 'Not registered', message: 'Only people who are registered for this activity can check in.', header: 'Not registered' },
  CHECKIN_TIME: { title: 'Outside check in times', message: 'Check in opens 10 minutes before the activity and closes 10 minutes after it.' },
  NO_TARDY: { title: 'No tardy check ins', message: 'Tardy check ins are switched off.' },
} satisfies Record<string, RestrictionText>;

/**
 * The exact codes survive because TEXTS is checked with `satisfies`; annotating it as a
 * Record<string, ...> would widen this type to plain string.
 */
export type RestrictionCode = keyof typeof TEXTS;

/** By refusal code. A backend may send codes that have no entry. */
export const RESTRICTION_ERROR_MESSAGES: Readonly<Record<string, RestrictionText>> = TEXTS;

/** The sentence for one person's refusal. Undefined for an unknown code. */
export function refusalMessage(code: string, personName: string): string | undefined {
  // The lookup gives undefined for a code without an entry, and the `?.` passes that on so that
  // callers can choose their own fallback.
  const message = RESTRICTION_ERROR_MESSAGES[code]?.message;
  // For "Mei" this gives "Mei is in a no party group with someone who is already there."
  return code === 'NO_PARTY' ? `${personName} ${message}` : message;
}

/**
 * Typed as strings so that `includes` accepts whatever code arrives, while `satisfies` still
 * rejects a misspelt entry. A code that isn't listed, even an unknown one, makes canRegisterAnyway
 * return true.
 */
const FINAL: readonly string[] = [
  'GONE',
  'NOT_A_STUDENT',
  'OTHER_SCHOOL',
] satisfies RestrictionCode[];

/** Whether staff can register somebody for a flex activity despite this refusal. */
export const canRegisterAnyway = (code: string): boolean => !FINAL.includes(code);

/**
 * Plain data without protobuf types. The code is a string and not a RestrictionCode, because the
 * backend may send others.
 */
export interface RestrictionErrorRecord {
  readonly code: string;
  readonly personHash: string;
  readonly personName: string;
  /** The backend's own sentence. */
  readonly message: string;
  /**
   * One entry for each conflicting group; describeRestrictionError shows them only when the code
   * is NO_PARTY.
   */
  readonly noPartyInfos: readonly {
    readonly partyName: string;
    readonly conflictPersonNames: readonly string[];
  }[];
}

export function restrictionErrorFromProto(error: RestrictionError): RestrictionErrorRecord {
  const { code, personHash, personName, message } = error;
  // The generated fields have singular names but hold lists. The name list is passed on as it is,
  // not copied.
  const noPartyInfos = error.noPartyInfo.map(({ noPartyName, conflictPersonName }) => ({
    partyName: noPartyName,
    conflictPersonNames: conflictPersonName,
  }));
  return { code, personHash, personName, message, noPartyInfos };
}

/** The texts of one refusal. `words` name what was refused, such as "Assign" and "Assignment". */
export function describeRestrictionError(
  { code, personName, noPartyInfos }: RestrictionErrorRecord,
  words: { readonly verb: string; readonly action: string },
) {
  // Undefined for an unknown code, so each text has its own fallback. A known code may still lack
  // a header: ROLE with the action "Assignment" gives the heading "Assignment denied" but keeps
  // the title "Role restriction". In the details, flatMap removes one level only, so each group
  // adds two label and value pairs.
  const text = RESTRICTION_ERROR_MESSAGES[code];
  return {
    heading: text?.header ?? `${words.action} denied`,
    title: text?.title ?? 'Restriction denied',
    message: refusalMessage(code, personName) ?? `${words.verb} denied`,
    details: (code === 'NO_PARTY' ? noPartyInfos : []).flatMap(
      ({ partyName, conflictPersonNames }) => [
        ['No party group', partyName] as const,
        ['Conflicting user(s)', conflictPersonNames.join(', ')] as const,
      ],
    ),
  };
}
