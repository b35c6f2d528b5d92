/** @public */
export { OverlayStructureDirective } from './overlay-structure-directive.ts';
export type { OverlayAction, OverlayConfig, OverlayContent } from './overlay-content.ts';
export { SlOverlayComponent } from './sl-overlay-component.ts';
