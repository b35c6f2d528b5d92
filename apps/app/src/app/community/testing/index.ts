export { contentSession } from './content-session.ts';
