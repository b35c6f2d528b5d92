export { protectChanges } from './protect-changes.ts';
export { UnsavedChanges } from './unsaved-changes.ts';
