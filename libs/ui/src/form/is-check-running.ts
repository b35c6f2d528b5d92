import type { FieldTree } from '@angular/forms/signals';
import { CHECK_RUNNING } from './form-control-base.ts';

/** Whether a field of the form is uploading a file or waiting for the backend to check its text. */
export const isCheckRunning = (form: FieldTree<unknown>): boolean =>
  form()
    .errorSummary()
    .some(({ kind }) => kind === CHECK_RUNNING);
