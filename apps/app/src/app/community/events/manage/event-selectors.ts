/*
 * Names the uses of the people selector for events and ties each to its pages and data.
 */
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

interface EventData {
  readonly contextHash: string;
}

/**
 * The cast only adds types. At run time the handle is the plain string.
 */
export const EventInviteSelector = 'Event Invite' as PeopleSelectorHandle<
  'Event Invite',
  'invite',
  EventData
>;

export const EventCheckInSelector = 'Event Check In' as PeopleSelectorHandle<
  'Event Check In',
  'in' | 'out',
  EventData & {
    readonly eventReasonId: number;
    readonly eventTitle: string;
    readonly hasTickets: boolean;
  }
>;

export const TicketsSelector = 'Tickets' as PeopleSelectorHandle<'Tickets', 'add', EventData>;
