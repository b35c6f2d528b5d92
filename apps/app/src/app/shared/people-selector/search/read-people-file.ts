/*
 * Turns a file the user picks into rows of address, ID number and name that the people search can
 * use. The function that `injectReadPeopleFile` returns checks the file name, loads the dialog on
 * demand, waits for it to close and maps its rows with `toSearchFields`. The dialog is given
 * `onValidate` to report rows that nobody could be searched by.
 */
import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { splitName } from '#domain/name-search/split-name.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import type {
  ListUploaderValidation,
  UploadRow,
  UploadValues,
} from '#ui/list-uploader/upload-fields.ts';
import type { XlsListUploaderDialogData } from '#ui/list-uploader/xls-list-uploader-dialog-component.ts';
import { PeopleSelectorSearchMessages as messages } from '../people-selector-messages.ts';

export const ACCEPTED_FILE_TYPES = ['.xlsx', '.xls', '.csv'];

/**
 * Asks the user what the columns of a file contain, and returns the people in it, or nobody if the
 * user cancels.
 */
export function injectReadPeopleFile() {
  // Injected here because the returned function runs later, outside the injection context.
  const host = inject(OverlayHost);
  const snackBar = inject(SystemAlertSnackBarService);

  return async (file: File) => {
    // Only the end of the name counts, in any case: "Class.XLSX" passes and "class.pdf" is
    // refused.
    if (!ACCEPTED_FILE_TYPES.some(type => file.name.toLowerCase().endsWith(type))) {
      snackBar.error(messages.FILE_TYPE_ERROR);
      return [];
    }
    const [{ UploadFields }, { XlsListUploaderDialogComponent }] = await Promise.all([
      import('#ui/list-uploader/upload-fields.ts'),
      import('#ui/list-uploader/xls-list-uploader-dialog-component.ts'),
    ]);
    const { email, studentId, name, firstName, lastName } = UploadFields;
    const data: XlsListUploaderDialogData = {
      file,
      fields: [email, studentId, name, firstName, lastName],
      allowNoIdField: true,
      // A person who appears twice in the file is found once.
      allowDuplicateRows: true,
      onValidate,
    };
    const dialog = host.openDialog<readonly UploadRow[]>(XlsListUploaderDialogComponent, { data });
    // Without the default, a dialog that closes without emitting would make `firstValueFrom`
    // reject.
    const rows = await firstValueFrom(dialog.closed, { defaultValue: undefined });
    return (rows ?? []).map(toSearchFields);
  };
}

/**
 * A first name needs a last name beside it, so a row with nothing but "Ann" is an error, while an
 * address alone is enough.
 */
const onValidate = (rows: readonly UploadValues[]): ListUploaderValidation => ({
  formatErrors: [],
  rowErrors: rows.flatMap(({ email, studentId, name, firstName, lastName }, recordIndex) =>
    (email ?? studentId ?? name ?? (firstName && lastName))
      ? []
      : { recordIndex, message: messages.ROW_ERROR },
  ),
});

/**
 * Separate name columns win only if both are filled; otherwise the full name is split. Absent
 * values become empty strings.
 */
function toSearchFields({
  email = '',
  studentId = '',
  name = '',
  firstName,
  lastName,
}: UploadValues) {
  return {
    email,
    studentId,
    ...(firstName && lastName ? { firstName, lastName } : splitName(name)),
  };
}
