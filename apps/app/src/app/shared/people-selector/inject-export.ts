import { inject } from '@angular/core';
import { AppRuntimeService } from '#platform/device';
import { exportXlsx } from '#platform/file';
import { SystemAlertSnackBarService } from '#ui/alert';
import { PeopleSelectorMessages } from './people-selector-messages.ts';

/** What saves a table as a spreadsheet; nothing in the phone shell, which can save no files. */
export function injectExport() {
  const snackBar = inject(SystemAlertSnackBarService);
  if (inject(AppRuntimeService).isNativeApp()) return undefined;
  return (header: readonly string[], rows: readonly (string | undefined)[][], title: string) =>
    exportXlsx(header, rows, `${title}.xlsx`).catch(() =>
      snackBar.error(PeopleSelectorMessages.EXPORT_ERROR),
    );
}
