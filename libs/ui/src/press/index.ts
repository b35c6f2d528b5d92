export { SlPressComponent } from './sl-press-component.ts';
export { TRACK_EVENT } from './track-event.ts';
