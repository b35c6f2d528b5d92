/*
 * Supplies the people selector with its four pages for one activity: assign, register, remove and
 * check in. The first two search the whole collection and add each person's registration status,
 * while the other two start from the people already registered. Each page pairs a search with a
 * submit, and the submit's result tells the selector who is done, who was refused and what to
 * show. The check-in also accepts scanned people who are not on the list; these go through the
 * scan station first. The set of listed hashes links the search to that decision.
 */
import { inject } from '@angular/core';
import { CheckinService } from '#app/school/checkin/checkin-service.ts';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type {
  PeopleSelectorForm,
  PeopleSelectorPage,
} from '#app/shared/people-selector/people-selector-form.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RESTRICTION_ERROR_MESSAGES } from '#domain/restriction/restriction-error.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { SystemAlertModalHangTime } from '#ui/alert-modal/system-alert-modal-data.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { MOST_NAMES, joinLabels } from '#ui/text/join-labels.ts';
import { FlexActivitySelectorMessages as Messages } from '../shared/flex-action-messages.ts';
import type { FlexActivitySelector } from '../flex-activity-selector.ts';
import { FlexTimeActionsService } from '../flex-time-actions-service.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import {
  FlexTimeRegistrationService,
  type RegisteredPerson,
} from '../flex-time-registration-service.ts';
import { injectScanStation } from './inject-scan-station.ts';

/**
 * Limits the search for assigning and registering to these roles.
 */
const STUDENTS = [SorlaRoleType.STUDENT, SorlaRoleType.STUDENT_LEADER];
/** Refusals that can't be overridden. */
const FINAL = ['GONE', 'NOT_REGISTERED', 'NO_TARDY'];

/** Assigns people to an activity, registers them, removes them, and checks them in. */
export const FlexActivitySelectorForm: PeopleSelectorForm<DataOf<typeof FlexActivitySelector>> = ({
  data,
  title = Messages.TITLE,
  collectionSearch,
}) => {
  // Everything is injected up front, because the page functions run later, outside the injection
  // context.
  const actions = inject(FlexTimeActionsService);
  const checkins = inject(CheckinService);
  const permissions = inject(FlexTimePermissionsService);
  const registrations = inject(FlexTimeRegistrationService);
  const selector = inject(PeopleSelectorService);
  const station = injectScanStation(data);
  const mayBeTardy = inject(SorlaFacade).getSetting('FTM_ENABLE_TARDY_CHECK_IN');
  // The mobile view gets a different label for the same action. The choice is made once, when the
  // form is created.
  const tardyLabel = inject(MediaService).isMobileView() ? Messages.TARDY : Messages.CHECK_IN_TARDY;

  const { flexTimeActivityId: activityId, flexTimePeriodId: periodId, checkinReasonId } = data;
  // Passes the check-in reason along, so that the people come back with their status for this
  // reason.
  const fetchRegistered = () =>
    registrations.fetchRegisteredPeople(activityId, { checkinReasonId });
  // The hashes from the latest list, which tell a listed person from a stranger in a scan. Each
  // fetch replaces the set as a whole.
  let listed = new Set<string>();

  // Fills the list of the remove and check-in pages. They show the same people and differ only in
  // which status a row displays.
  async function fetchCurrentAssigned(status: 'checkInStatus' | 'registeredStatus') {
    const people = (await fetchRegistered()).map(person => toRow(person, person[status]));
    listed = new Set(people.map(({ personHash }) => personHash));
    return people;
  }

  // Builds both placing pages, as they differ only in their texts and in the action that is
  // called.
  const placingPage = (
    kind: 'assign' | 'register',
    text: PeopleSelectorPage['text'],
  ): PeopleSelectorPage => ({
    text,
    isDisabled: !data.canOverride,
    filters: ['lists', 'grades'],
    // The search and the registrations don't depend on each other, so they are loaded in parallel.
    // The roles come after the user's filters and therefore can't be replaced by them.
    async searchFn(search, filters) {
      const [found, registered] = await Promise.all([
        collectionSearch(search, { ...filters, roles: STUDENTS }),
        fetchRegistered(),
      ]);
      // The map avoids searching all registered people for each row found. If two people are found
      // and only one is registered, that one gets the status and the other gets '-'.
      const statuses = new Map(registered.map(one => [one.personHash, one.registeredStatus]));
      return found.map(row => ({ status: statuses.get(row.personHash) ?? '-', ...row }));
    },
    asksUser: true,
    async submitFn(selectedPeople) {
      // The kind selects the method of the same name on the actions service.
      const placed = await actions[kind]({ activityId, periodId, selectedPeople });
      // The service has already shown the result. If nobody was registered, the selection stays.
      return placed.length ? { done: [] } : undefined;
    },
  });

  const removingPage: PeopleSelectorPage = {
    text: { title: Messages.REMOVE, submit: Messages.REMOVE, failed: Messages.REMOVE_FAILED },
    type: 'list',
    isDisabled: !data.canOverride,
    searchTools: ['file'],
    // Reads the registrations again on each search, so people who were removed no longer appear.
    searchFn: () => fetchCurrentAssigned('registeredStatus'),
    async submitFn(people) {
      // All the selected people count as done once the call succeeds. If it throws, no result is
      // returned.
      const done = people.map(({ personHash }) => personHash);
      await registrations.delete(activityId, done);
      const success = {
        title: Messages.REMOVED_TITLE,
        subTitle: Messages.REMOVED_MESSAGE,
        message: joinLabels(
          people.map(({ displayName }) => displayName),
          MOST_NAMES,
        ),
        closeTimeout: SystemAlertModalHangTime.LONG,
      };
      return { done, success };
    },
  };

  // Spreading a falsy value adds nothing, so the secondary action exists only if the setting for
  // late check-ins is on.
  const checkinPage: PeopleSelectorPage = {
    text: {
      title: Messages.CHECK_IN,
      submit: Messages.CHECK_IN,
      done: Messages.CHECKED_IN,
      failed: Messages.CHECK_IN_FAILED,
      ...(mayBeTardy && { secondaryActionLabel: tardyLabel }),
    },
    type: 'list',
    scansBeyondList: true,
    dialog: {
      audioAlerts: true,
      message: title,
      showProfilePicture: data.showProfilePicture,
    },
    refusalTexts: RESTRICTION_ERROR_MESSAGES,
    searchFn: () => fetchCurrentAssigned('checkInStatus'),
    async submitFn(people, { source, isSecondaryAction: isTardy = false, override = false }) {
      // The first person decides about admission and the picture; the check-in further down covers
      // everyone passed in.
      const [person] = people;
      // Opens the camera for the next student when this one is complete.
      if (source === 'camera' && !override) selector.emitEvent('open-camera');

      // Only people who come from a source such as the camera can be strangers. A selection made
      // in the list has no source and skips the station.
      const isStranger = !!source && !listed.has(person!.personHash);
      // For listed people the expression is false and the station isn't asked. For strangers, an
      // answer with objections ends the submit before any check-in is made.
      const objections = isStranger && (await station.admit(person!, override));
      if (objections) return objections;

      const hashes = people.map(({ personHash }) => personHash);
      // A stranger's override has already been used by the station, so it isn't passed on a second
      // time. With override set, a listed person is checked in with true and a stranger with
      // false.
      const result = await checkins.createCheckin(hashes, checkinReasonId, {
        note: data.note,
        isTardy,
        override: override && !isStranger,
      });
      // Overriding takes both the permission and a refusal that isn't final: even a manager gets
      // canOverride false for the code 'GONE'.
      const mayOverride = permissions.isFlexTimeSelfManagerOrHigher();
      // Needs both the setting and a picture, otherwise the success has no profilePicture key.
      const isPictured = data.showProfilePicture && person?.profilePicture;
      return {
        done: result.successPeopleHashes,
        refused: result.errors.map(({ personHash, code }) => ({
          personHash,
          code,
          canOverride: mayOverride && !FINAL.includes(code),
        })),
        success: {
          ...(isTardy && { message: Messages.TARDY_MESSAGE(title) }),
          ...(isPictured && { profilePicture: person.profilePicture }),
        },
      };
    },
  };

  return {
    title,
    pages: {
      assign: placingPage('assign', { title: Messages.ASSIGN, submit: Messages.ASSIGN }),
      register: placingPage('register', { title: Messages.REGISTER, submit: Messages.REGISTER }),
      remove: removingPage,
      checkin: checkinPage,
    },
  };
};

/**
 * Converts a registered person into a row of the selector. The caller chooses the status, the file
 * name becomes the picture, and archived people are listed but disabled.
 */
const toRow = (person: RegisteredPerson, status: string): PeopleSelectorPerson => ({
  personHash: person.personHash,
  displayName: person.displayName,
  grade: person.grade,
  studentId: person.studentId,
  profileImageUrl: person.profileImageUrl,
  profilePicture: person.filename,
  status,
  disabled: person.archived,
});
