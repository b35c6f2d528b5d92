import { inject } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { exportXlsx } from '#platform/file/export-xlsx.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { PeopleSelectorMessages } from './people-selector-messages.ts';

/**
 * Returns a function that saves a table as a spreadsheet. Undefined in the phone shell, which can't
 * save files.
 */
export function injectExport() {
  const calls = injectCallRunner();
  if (inject(AppRuntimeService).isNativeApp()) return undefined;
  return (header: readonly string[], rows: readonly (string | undefined)[][], title: string) =>
    calls.run(() => exportXlsx(header, rows, `${title}.xlsx`), {
      failed: PeopleSelectorMessages.EXPORT_ERROR,
    });
}
