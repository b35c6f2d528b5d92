export { handleNavigationError } from './handle-navigation-error.ts';
export { startUp } from './start-up.ts';
export { tellStartFailure } from './tell-start-failure.ts';
