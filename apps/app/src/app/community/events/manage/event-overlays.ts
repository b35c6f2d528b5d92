import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

/** The overlays about the people of an event. */
export type EventOverlay =
  'guests' | 'invite-people' | 'managers' | 'tickets' | 'event-ticket-holder-upload';

export const EVENT_PEOPLE_PATH = 'event~people';

/** Returns the router commands that open this overlay and close the current one. */
export const eventOverlayCommands = (overlay: EventOverlay, contextHash: string): unknown[] => [
  '/',
  { outlets: { [OverlayOutlet.OVERLAY]: ['view', EVENT_PEOPLE_PATH, overlay, contextHash] } },
];
