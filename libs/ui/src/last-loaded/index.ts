export { lastLoaded } from './last-loaded.ts';
