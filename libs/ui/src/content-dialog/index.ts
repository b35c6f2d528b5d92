export {
  EventCodeCheckInDialogComponent,
  type EventCodeCheckInDialogData,
  type EventCodeCheckInDialogResult,
} from './event-code-check-in-dialog-component.ts';
export {
  type DebugContentDialogData,
  SlDebugContentDialogComponent,
} from './sl-debug-content-dialog-component.ts';
