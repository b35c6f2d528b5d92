export { TabSession } from './tab-session.ts';
