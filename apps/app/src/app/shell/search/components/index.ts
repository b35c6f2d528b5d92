export { GlobalSearchComponent } from '../global-search-component.ts';
export { SearchAreaDirective } from '../search-area-directive.ts';
export { SlSearchActiveRouteComponent } from '../sl-search-active-route-component.ts';
