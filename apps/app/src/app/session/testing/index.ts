export { AuthActions } from '../auth-store.ts';
export { testSession } from './test-session.ts';
