export { SlHomeContentComponent } from '../sl-home-content-component.ts';
