export { HostedPlaces } from './hosted-places.ts';
export { LocalPlaces } from './local-places.ts';
export { type Place, Places } from './places.ts';
