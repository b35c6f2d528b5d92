export { SlCollapsibleComponent } from './sl-collapsible-component.ts';
