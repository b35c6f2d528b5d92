export { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
export { IconAlertDialogComponent } from './icon-alert-dialog-component.ts';
export { injectAskToDelete } from './inject-ask-to-delete.ts';
export { SlCancelConfirmDialogComponent } from './sl-cancel-confirm-dialog-component.ts';
export {
  type ConfirmationDialogData,
  type ConfirmationDialogResult,
  SlConfirmationDialogComponent,
} from './sl-confirmation-dialog-component.ts';
export { SlDeleteImageConfirmationDialogComponent } from './sl-delete-image-confirmation-dialog-component.ts';
export {
  SlDialogActionDirective,
  SlDialogComponent,
  SlDialogTextDirective,
} from './sl-dialog-component.ts';
export { SlKeepDiscardDialogComponent } from './sl-keep-discard-dialog-component.ts';
export {
  type RemoveProgramConfirmDialogData,
  SlRemoveProgramConfirmDialogComponent,
} from './sl-remove-program-confirm-dialog-component.ts';
export { ValidationErrorDialogResult } from './validation-error-dialog-component.ts';
export { ValidationErrorDialogService } from './validation-error-dialog-service.ts';
