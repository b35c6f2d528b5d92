/*
 * Tells the shared people selector what to do for an event: invite people, check them in or out,
 * or give them tickets. Each form function receives the selector's data, injects its services and
 * returns pages under the page names that the selector's type declares. On a page, findByStudentId
 * turns a scanned ID into people, and submitFn sends the chosen people and reports the outcome.
 * The functions call inject, so they need an injection context.
 */
import { inject } from '@angular/core';
import { checkinPage, toCheckinOutcome } from '#app/school/checkin/checkin-outcome.ts';
import type { DataOf } from '#app/shared/people-selector/people-selector-handle.ts';
import type {
  PeopleSelectorForm,
  PeopleSelectorPage,
} from '#app/shared/people-selector/people-selector-form.ts';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { EventManageMessages as messages } from './event-manage-messages.ts';
import { type CheckDirection, EventManagementService } from './event-management-service.ts';
import type {
  EventCheckInSelector,
  EventInviteSelector,
  TicketsSelector,
} from './event-selectors.ts';
import { EventTicketScanDialogService } from './event-ticket-scan-dialog-service.ts';

const hashesOf = (people: readonly PeopleSelectorPerson[]) =>
  people.map(({ personHash }) => personHash);

export const EventInviteSelectorForm: PeopleSelectorForm<DataOf<typeof EventInviteSelector>> = ({
  data: { contextHash },
}) => {
  const service = inject(EventManagementService);
  return {
    title: messages.INVITE_PEOPLE,
    pages: {
      invite: {
        text: {
          title: messages.INVITE,
          submit: messages.INVITE,
          done: messages.PEOPLE_INVITED,
          failed: messages.INVITE_FAILED,
        },
        findByStudentId: id => service.findByStudentId(contextHash, id),
        async submitFn(people) {
          await service.invitePeople(contextHash, hashesOf(people));
          // The call gives no answer about single people, so all of them count as done. If it
          // fails, this line isn't reached.
          return { done: hashesOf(people) };
        },
      },
    },
  };
};

/**
 * If the event has tickets, each person is confirmed in a dialog that shows their ticket and
 * guests.
 */
export const EventCheckInSelectorForm: PeopleSelectorForm<DataOf<typeof EventCheckInSelector>> = ({
  data: { contextHash, eventReasonId, eventTitle, hasTickets },
}) => {
  const dialogs = inject(EventTicketScanDialogService);
  const selector = inject(PeopleSelectorService);
  const service = inject(EventManagementService);

  const page = (direction: CheckDirection): PeopleSelectorPage => {
    const door = { eventContextHash: contextHash, eventReasonId, direction };
    // The spread comes first, so the two functions below win over members of the same name.
    return {
      ...checkinPage(eventTitle, false, direction),
      async findByStudentId(unknownStudentId, source) {
        const scanNext = () => {
          if (source === 'camera') selector.emitEvent('open-camera');
        };
        const search = service.findByStudentId(contextHash, unknownStudentId);
        // The camera is requested again before the error is passed on, so a failed search doesn't
        // end a series of scans. The caller still gets the error.
        const found = await search.catch((error: unknown) => {
          scanNext();
          throw error;
        });
        if (found.length) return found;
        // Nobody has this ID. The dialog shows the ID, and its only answer is true, for another
        // scan. Closing it gives undefined, and the camera stays closed.
        const nobody = { ...door, selectedPersonHashes: [], unknownStudentId };
        if (await dialogs.open(nobody)) scanNext();
        return undefined;
      },
      async submitFn(people, { source, override = false }) {
        // Opens the camera for the next guest when this one is complete.
        if (source === 'camera' && !override) selector.emitEvent('open-camera');
        const hashes = hashesOf(people);
        // Without tickets there is no dialog and no guests are sent. The override becomes
        // bypassMultiCheck, which checkUsers passes on only when checking in.
        if (!hasTickets) {
          return toCheckinOutcome(
            await service.checkUsers(direction, eventReasonId, hashes, [], override),
          );
        }
        const data = { ...door, selectedPersonHashes: hashes, bypassMultiCheck: override };
        const result = await dialogs.openForChosen(data);
        // If the user closed the dialog, the result is undefined and is returned as it is, so
        // there is no outcome to show.
        return result && toCheckinOutcome(result);
      },
    };
  };
  return { pages: { in: page('in'), out: page('out') } };
};

export const TicketsSelectorForm: PeopleSelectorForm<DataOf<typeof TicketsSelector>> = ({
  data: { contextHash },
}) => {
  const service = inject(EventManagementService);
  return {
    title: messages.ADD_TICKETS,
    pages: {
      add: {
        text: {
          title: messages.ADD_TICKETS,
          submit: messages.ADD_TICKETS,
          done: messages.GIVEN_TICKETS,
          failed: messages.ADD_TICKETS_FAILED,
        },
        findByStudentId: id => service.findByStudentId(contextHash, id),
        async submitFn(people) {
          // A person with an email is sent by email alone. A missing or empty email falls back to
          // the person hash.
          const tickets = people.map(({ email = '', personHash }) =>
            email ? { email } : { personHash },
          );
          const { errors } = await service.addEventTickets(contextHash, tickets);
          // Row numbers start at one and follow the order of the tickets, which is the order of
          // the people. An error in row 3 belongs to people[2]. Filtering or sorting the tickets
          // before the call would blame the wrong person.
          const refused = errors.map(({ rowNumber, errorMsg }) => ({
            personHash: people[rowNumber - 1]!.personHash,
            code: 'TICKET',
            message: errorMsg,
            canOverride: false,
          }));
          // With people A, B and C and an error in row 2, B is refused, and A and C are done.
          const refusedHashes = new Set(refused.map(({ personHash }) => personHash));
          return {
            done: hashesOf(people).filter(hash => !refusedHashes.has(hash)),
            refused,
            success: { title: messages.ADDED_TICKETS, closeTimeout: 5000 },
          };
        },
      },
    },
  };
};
