export { closeOverlayOutlet } from './close-overlay-outlet.ts';
export { OverlayOutlet } from './overlay-outlet.ts';
