export { SlMobileCardComponent } from './sl-mobile-card-component.ts';
