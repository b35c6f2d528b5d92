export { AddressComponent } from '../address-component.ts';
export { PlaceSearchDirective } from '../place-search-directive.ts';
