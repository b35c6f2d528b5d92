export { DraftStore } from './draft-store.ts';
export { type Draft, injectDraft } from './inject-draft.ts';
export { type RecordDraft, changedFields, injectRecordDraft } from './inject-record-draft.ts';
export { UserStorage } from './user-storage.ts';
