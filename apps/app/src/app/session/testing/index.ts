export { AuthActions } from '#app/session';
export { testSession } from './test-session.ts';
