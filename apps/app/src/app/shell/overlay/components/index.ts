/** @public */
export { OverlayStructureDirective } from '../overlay-structure-directive.ts';
export { SlOverlayComponent } from '../sl-overlay-component.ts';
