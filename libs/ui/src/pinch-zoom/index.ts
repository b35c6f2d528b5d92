export { SlPinchZoomDirective } from './sl-pinch-zoom-directive.ts';
