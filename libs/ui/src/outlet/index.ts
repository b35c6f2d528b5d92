export { OverlayOutlet } from './overlay-outlet.ts';
