import { inject } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { exportXlsx } from '#platform/file/export-xlsx.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { PeopleSelectorMessages } from './people-selector-messages.ts';

/** What saves a table as a spreadsheet; nothing in the phone shell, which can save no files. */
export function injectExport() {
  const calls = injectCallRunner();
  if (inject(AppRuntimeService).isNativeApp()) return undefined;
  return (header: readonly string[], rows: readonly (string | undefined)[][], title: string) =>
    calls.run(() => exportXlsx(header, rows, `${title}.xlsx`), {
      failed: PeopleSelectorMessages.EXPORT_ERROR,
    });
}
