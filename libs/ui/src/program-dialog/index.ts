export { SlAddProgramToSorlaDialogComponent } from './sl-add-program-to-sorla-dialog-component.ts';
export { SlRemoveProgramFromSorlaDialogComponent } from './sl-remove-program-from-sorla-dialog-component.ts';
