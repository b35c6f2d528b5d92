import { inject } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { injectCallRunner } from '../failure/inject-call-runner.ts';
import { ReportExportMessages } from './report-messages.ts';

/**
 * Returns a function that runs the export of a report page, shows the result, and resolves to
 * whether a file was saved.
 */
export function createReportExport(exportReport: () => Promise<boolean>) {
  const calls = injectCallRunner();
  const snackBar = inject(SystemAlertSnackBarService);
  const run = async () => {
    // A long export resolves to false. A notification announces its file later.
    if (await exportReport()) snackBar.success(ReportExportMessages.SUCCESS);
  };
  const start = async (): Promise<void> => {
    await calls.run(run, { failed: ReportExportMessages.ERROR, onlyReads: true });
  };
  return { isExporting: calls.isRunning, start };
}
