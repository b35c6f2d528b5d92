import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { OverlayHost } from '#ui/layer';
import { checkinPage, toCheckinOutcome } from '#app/school/checkin';
import type {
  DataOf,
  PeopleSelectorForm,
  PeopleSelectorPage,
  PeopleSelectorPerson,
} from '#app/shared/people-selector';
import { EventManageMessages as messages } from './event-manage-messages.ts';
import { type CheckDirection, EventManagementService } from './event-management-service.ts';
import type {
  EventCheckInSelector,
  EventInviteSelector,
  TicketsSelector,
} from './event-selectors.ts';
import {
  EventTicketScanDialogComponent,
  type EventTicketScanDialogResult,
} from './event-ticket-scan-dialog-component.ts';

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
        async submitFn(people) {
          await service.invitePeople(contextHash, hashesOf(people));
          return { done: hashesOf(people) };
        },
      },
    },
  };
};

/** At a ticketed event, everybody passes the dialog that shows their ticket and guests. */
export const EventCheckInSelectorForm: PeopleSelectorForm<DataOf<typeof EventCheckInSelector>> = ({
  data: { contextHash, eventReasonId, eventTitle, hasTickets },
}) => {
  const host = inject(OverlayHost);
  const service = inject(EventManagementService);

  const page = (direction: CheckDirection): PeopleSelectorPage => ({
    ...checkinPage(eventTitle, false, direction),
    async submitFn(people, { override = false }) {
      const hashes = hashesOf(people);
      if (!hasTickets) {
        return toCheckinOutcome(
          await service.checkUsers(direction, eventReasonId, hashes, [], override),
        );
      }
      const data = { eventContextHash: contextHash, eventReasonId, direction };
      const dialog = host.openDialog<EventTicketScanDialogResult>(EventTicketScanDialogComponent, {
        data: { ...data, selectedPersonHashes: hashes, bypassMultiCheck: override },
      });
      const result = await firstValueFrom(dialog.closed, { defaultValue: undefined });
      return typeof result === 'object' ? toCheckinOutcome(result) : undefined;
    },
  });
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
          failed: messages.ADD_TICKETS_FAILED,
        },
        async submitFn(people) {
          const tickets = people.map(({ email = '', personHash }) =>
            email ? { email } : { personHash },
          );
          const { errors } = await service.addEventTickets(contextHash, tickets);
          const refused = errors.map(({ rowNumber, errorMsg }) => ({
            personHash: people[rowNumber - 1]!.personHash,
            code: 'TICKET',
            message: errorMsg,
            canOverride: false,
          }));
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
