import type {
  PeopleSelectorSummaryData,
  PeopleSelectorSummaryEntry,
} from '#app/shared/people-selector/outcome-data.ts';
import { FlexRegistrationType } from '#domain/flex-time/flex-registration.ts';
import {
  RESTRICTION_ERROR_MESSAGES,
  type RestrictionErrorRecord,
  canRegisterAnyway,
  describeRestrictionError,
} from '#domain/restriction/restriction-error.ts';
import {
  type SystemAlertModalData,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import {
  type ActionWords,
  FlexActionMessages as Messages,
  FlexRegistrationActionMessages as HomeroomMessages,
} from './flex-action-messages.ts';
import type { ExistingRegistration, ValidationResult } from '../flex-time-registration-service.ts';

/** A person to register, from the people selector, a report or a class. */
export interface FlexPerson {
  readonly hash?: string | undefined;
  readonly personHash?: string | undefined;
  readonly displayName?: string | undefined;
  readonly firstName?: string | undefined;
  readonly lastName?: string | undefined;
}

export const hashOf = ({ hash, personHash }: FlexPerson): string => hash ?? personHash ?? '';

export const nameOf = ({ firstName, lastName, displayName }: FlexPerson): string =>
  firstName !== undefined && lastName !== undefined
    ? `${firstName} ${lastName}`
    : (displayName ?? '');

/** Only administrators can move students out of an activity to which they were assigned. */
export const isReplaceable = (existing: ExistingRegistration, isAdmin: boolean): boolean =>
  isAdmin || existing.kind !== FlexRegistrationType.ASSIGNED;

/** The dialog's close button accepts the objection. Everything else declines. */
export function refusalDialog(
  words: ActionWords,
  refusal: RestrictionErrorRecord,
): SystemAlertModalData {
  const { heading, message, details } = describeRestrictionError(refusal, words);
  return {
    modalType: SystemAlertModalType.ERROR,
    heading,
    message,
    detailedMessage: details,
    confirmActionBtn: Messages.CLOSE,
    closeBtn: canRegisterAnyway(refusal.code) ? Messages.ANYWAY(words.verb) : '',
  };
}

export function existingRegistrationDialog(
  { verb }: ActionWords,
  existing: ExistingRegistration,
  isAdmin: boolean,
): SystemAlertModalData & { confirmActionBtn: string } {
  const heading = Messages.ELSEWHERE(existing.kind);
  const detailedMessage = [
    [Messages.BY(Messages.DONE(verb)), existing.registeredBy],
    [Messages.STUDENT, existing.studentName],
    [Messages.ACTIVITY, existing.activityName],
    [Messages.LOCATION, existing.activityLocation],
    [Messages.TEACHER, existing.activityTeacherName],
  ] as const;
  const question = isReplaceable(existing, isAdmin)
    ? {
        modalType: SystemAlertModalType.WARNING,
        message: Messages.REPLACE_QUESTION,
        confirmActionBtn: verb,
        closeBtn: Messages.CANCEL,
      }
    : {
        modalType: SystemAlertModalType.ERROR,
        message: heading,
        confirmActionBtn: Messages.CLOSE,
        closeBtn: '',
      };
  return { heading, detailedMessage, ...question };
}

const successRow = ({ verb }: ActionWords, hash: string, name: string) =>
  ({ hash, name, status: 'success', reasons: [Messages.DONE(verb)] }) as const;

interface Asked {
  readonly words: ActionWords;
  readonly isAdmin: boolean;
  readonly nameOf: (hash: string) => string;
}

/**
 * The summary after a validation: the people with objections, and whether the others have been
 * registered.
 */
export function validationSummary(
  { words, isAdmin, nameOf: name }: Asked,
  { success, existingRegistrations, restrictionsErrors }: ValidationResult,
  placed: ReadonlySet<string>,
): PeopleSelectorSummaryData {
  const { verb, action } = words;
  const errorsData: PeopleSelectorSummaryEntry[] = [
    ...restrictionsErrors.map((refusal): PeopleSelectorSummaryEntry => {
      const { title, details } = describeRestrictionError(refusal, words);
      const { personHash: hash, personName, code } = refusal;
      return {
        hash,
        name: personName || name(hash),
        status: 'error',
        readonly: !canRegisterAnyway(code),
        reasons: [title],
        advancedTooltip: details,
      };
    }),
    ...existingRegistrations.map((existing): PeopleSelectorSummaryEntry => ({
      hash: existing.studentHash,
      name: existing.studentName,
      status: 'error',
      readonly: !isReplaceable(existing, isAdmin),
      reasons: [Messages.ELSEWHERE_REASON(existing.kind)],
      advancedTooltip: [
        [Messages.BY(existing.kind), existing.registeredBy],
        [Messages.ACTIVITY, existing.activityName],
        [Messages.TEACHER, existing.activityTeacherName],
        [Messages.LOCATION, existing.activityLocation],
      ],
    })),
    ...success.map((hash): PeopleSelectorSummaryEntry =>
      placed.has(hash)
        ? successRow(words, hash, name(hash))
        : { hash, name: name(hash), status: 'error', reasons: [Messages.FAILED(action)] },
    ),
  ];
  const displayOnly = errorsData.every(row => row.readonly ?? row.status === 'success');
  return {
    title: Messages.SUMMARY(action),
    message: Messages.NOT_DONE(Messages.DONE(verb)),
    subMessage: displayOnly ? '' : Messages.PICK_TO_REPLACE(verb),
    submitLabel: verb,
    displayOnly,
    disableCloseConfirmDialog: displayOnly,
    errorsData,
  };
}

/**
 * The summary after the registration: the people who were registered, and those who were refused.
 */
export function refusalSummary(
  { words, isAdmin, nameOf: name }: Asked,
  placed: readonly string[],
  refusals: readonly RestrictionErrorRecord[],
): PeopleSelectorSummaryData {
  const { verb, action } = words;
  const canPick = isAdmin && refusals.some(({ code }) => canRegisterAnyway(code));
  return {
    title: Messages.SUMMARY(action),
    message: Messages.NOT_DONE(Messages.DONE(verb).toLowerCase()),
    subMessage: canPick ? Messages.PICK(verb) : '',
    submitLabel: verb,
    displayOnly: !canPick,
    disableCloseConfirmDialog: !canPick,
    errorsData: [
      ...placed.map(hash => successRow(words, hash, name(hash))),
      ...refusals.map((refusal): PeopleSelectorSummaryEntry => ({
        hash: refusal.personHash,
        name: refusal.personName || name(refusal.personHash),
        status: 'error',
        readonly: !canRegisterAnyway(refusal.code),
        reasons: [RESTRICTION_ERROR_MESSAGES[refusal.code]?.title ?? Messages.ASSIGNMENT_DENIED],
      })),
    ],
  };
}

/** Has no selection, because an activity applies to a homeroom as a whole. */
export const homeroomSummary = (
  refusals: readonly RestrictionErrorRecord[],
): PeopleSelectorSummaryData => ({
  title: HomeroomMessages.ERROR_MODAL_TITLE,
  message: HomeroomMessages.ERROR_MODAL_MESSAGE,
  subMessage: '',
  submitLabel: HomeroomMessages.ERROR_MODAL_CLOSE,
  displayOnly: true,
  disableCloseConfirmDialog: true,
  errorsData: refusals.map(({ personHash: hash, personName: name, message }) => ({
    hash,
    name,
    status: 'error',
    reasons: [message],
  })),
});
