export { type ClickMessage, WorkerMessageType } from './worker-messages.ts';
export { VersionUpdates } from './version-updates.ts';
