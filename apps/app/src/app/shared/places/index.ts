export { PLACES_PROVIDER } from './places-provider.ts';
