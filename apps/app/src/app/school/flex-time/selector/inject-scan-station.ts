import { inject } from '@angular/core';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { FlexRegistrationType } from '#domain/flex-time/flex-registration.ts';
import {
  RESTRICTION_ERROR_MESSAGES,
  canRegisterAnyway,
  refusalMessage,
} from '#domain/restriction/restriction-error.ts';
import {
  FlexActionMessages,
  FlexActivitySelectorMessages as Messages,
} from '../shared/flex-action-messages.ts';
import { isReplaceable } from '../shared/flex-action-views.ts';
import type { FlexActivityData } from '../flex-activity-selector.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import {
  type ExistingRegistration,
  FlexTimeRegistrationService,
} from '../flex-time-registration-service.ts';

interface Question {
  readonly code: string;
  readonly title?: string | undefined;
  readonly message: string;
  readonly canOverride?: boolean;
  readonly closeText?: string;
  readonly details?: readonly (readonly [string, string])[];
}

/**
 * Lets students take part in an activity by being scanned there, even if they aren't on its list.
 */
export function injectScanStation({
  flexTimeActivityId: activityId,
  flexTimePeriodId: periodId,
  canOverride,
}: FlexActivityData) {
  const permissions = inject(FlexTimePermissionsService);
  const registrations = inject(FlexTimeRegistrationService);

  const ask = ({ personHash }: PeopleSelectorPerson, questions: readonly Question[]) => ({
    done: [],
    declined: Messages.CANCELLED,
    refused: questions.map(({ title = '', ...question }) => ({
      personHash,
      canOverride: true,
      continueText: Messages.CHECK_IN,
      title,
      ...question,
    })),
  });

  async function questionsAbout({ personHash }: PeopleSelectorPerson): Promise<Question[]> {
    if (!canOverride) {
      const code = 'REGISTRATION_CLOSED';
      const { message } = RESTRICTION_ERROR_MESSAGES[code]!;
      return [{ code, title: Messages.NOT_REGISTERED, message, canOverride: false }];
    }
    const { restrictionsErrors, existingRegistrations } = await registrations.validate(
      periodId,
      [personHash],
      activityId,
    );
    const restrictions = restrictionsErrors.map(({ code, personName }): Question => {
      const text = RESTRICTION_ERROR_MESSAGES[code];
      const message = refusalMessage(code, personName) ?? Messages.REGISTER_QUESTION;
      const title = text?.header ?? text?.title;
      return { code, title, message, canOverride: canRegisterAnyway(code) };
    });
    const [existing] = existingRegistrations;
    const registration = existing
      ? aboutExisting(existing, permissions.isFlexTimeAdmin())
      : {
          code: 'NOT_REGISTERED',
          title: Messages.NOT_REGISTERED,
          message: Messages.REGISTER_QUESTION,
        };
    return [...restrictions, registration];
  }

  return {
    /**
     * Assigns the student after the user has accepted every objection. Otherwise, or if the backend
     * refuses, returns the message to show.
     */
    async admit(person: PeopleSelectorPerson, isAccepted: boolean) {
      if (!isAccepted) return ask(person, await questionsAbout(person));
      const { errors } = await registrations.assign(activityId, [person.personHash], false, true);
      const refusals = errors.map(({ code, message }) => ({ code, message, canOverride: false }));
      return refusals.length ? ask(person, refusals) : undefined;
    },
  };
}

function aboutExisting(existing: ExistingRegistration, isAdmin: boolean): Question {
  const { kind } = existing;
  const canOverride = isReplaceable(existing, isAdmin);
  const question = isAdmin
    ? Messages.REPLACE_QUESTION(kind === FlexRegistrationType.ASSIGNED ? 'assign' : 'register')
    : Messages.REGISTER_QUESTION;
  return {
    code: 'REGISTERED_ELSEWHERE',
    title: Messages.ELSEWHERE(kind),
    message: canOverride ? question : Messages.ASSIGNED_ELSEWHERE,
    canOverride,
    closeText: canOverride ? Messages.DENY : Messages.CLOSE,
    details: [
      [FlexActionMessages.BY(kind), existing.registeredBy],
      [FlexActionMessages.STUDENT, existing.studentName],
      [FlexActionMessages.ACTIVITY, existing.activityName],
      [FlexActionMessages.TEACHER, existing.activityTeacherName],
      [FlexActionMessages.LOCATION, existing.activityLocation],
    ],
  };
}
