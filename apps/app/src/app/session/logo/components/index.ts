export { SlLogoComponent } from '../sl-logo-component.ts';
