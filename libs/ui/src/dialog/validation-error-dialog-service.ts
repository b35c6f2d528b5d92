/*
 * Opens the dialog about blocked people and returns its reference, which delivers the chosen
 * result. `config` is required because the dialog reads its data without a null check.
 */
import type { DialogRef } from '@angular/cdk/dialog';
import { Service, inject } from '@angular/core';
import { OverlayHost } from '../layer/overlay-host.ts';
import {
  ValidationErrorDialogComponent,
  type ValidationErrorDialogData,
  type ValidationErrorDialogResult,
} from './validation-error-dialog-component.ts';

@Service()
export class ValidationErrorDialogService {
  private readonly host = inject(OverlayHost);

  open(config: { data: ValidationErrorDialogData }): DialogRef<ValidationErrorDialogResult> {
    return this.host.openDialog(ValidationErrorDialogComponent, config);
  }
}
