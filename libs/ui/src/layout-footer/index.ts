export { SlLayoutFooterComponent } from './sl-layout-footer-component.ts';
