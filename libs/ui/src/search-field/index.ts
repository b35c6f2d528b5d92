export { SlNavsearchComponent } from './sl-navsearch-component.ts';
