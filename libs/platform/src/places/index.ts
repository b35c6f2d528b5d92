export { HostedPlaces } from './hosted-places.ts';
export { LocalPlaces } from './local-places.ts';
export { type Place, type PlaceKind, Places } from './places.ts';
