import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

/** What opens above the page about the people of an event. */
export type EventOverlay =
  'guests' | 'invite-people' | 'managers' | 'tickets' | 'event-ticket-holder-upload';

export const EVENT_PEOPLE_PATH = 'event~people';

/** Router commands that open the overlay in place of the one that is open. */
export const eventOverlayCommands = (overlay: EventOverlay, contextHash: string): unknown[] => [
  '/',
  { outlets: { [OverlayOutlet.OVERLAY]: ['view', EVENT_PEOPLE_PATH, overlay, contextHash] } },
];
