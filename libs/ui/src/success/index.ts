export { SlSuccessCheckmarkComponent } from './sl-success-checkmark-component.ts';
export { SlSuccessDialogService } from './sl-success-dialog-service.ts';
