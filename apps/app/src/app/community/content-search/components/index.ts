export { SlSearchContentComponent } from './sl-search-content-component.ts';
