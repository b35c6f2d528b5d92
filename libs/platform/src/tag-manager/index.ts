export { type TagManagerContainer, startTagManager } from './start-tag-manager.ts';
