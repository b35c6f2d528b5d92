export { SlOdometerComponent } from './sl-odometer-component.ts';
