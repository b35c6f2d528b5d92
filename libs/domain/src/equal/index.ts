export { isDeepEqual } from './is-deep-equal.ts';
