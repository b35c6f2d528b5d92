import type { FieldTree } from '@angular/forms/signals';
import { CHECK_RUNNING } from './form-control-base.ts';

/** Whether one of the form's fields is still uploading its file, or asking the backend about its text. */
export const isCheckRunning = (form: FieldTree<unknown>): boolean =>
  form()
    .errorSummary()
    .some(({ kind }) => kind === CHECK_RUNNING);
