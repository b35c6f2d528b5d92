import { inject } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { injectCallRunner } from '../failure/inject-call-runner.ts';
import { ReportExportMessages } from './report-messages.ts';

/** Runs the export of a report page and shows how it ended. It resolves to whether a file was saved. */
export function createReportExport(exportReport: () => Promise<boolean>) {
  const calls = injectCallRunner();
  const snackBar = inject(SystemAlertSnackBarService);
  const run = async () => {
    // A long export ends without a file, and is announced by a notification later.
    if (await exportReport()) snackBar.success(ReportExportMessages.SUCCESS);
  };
  const start = async (): Promise<void> => {
    await calls.run(run, { failed: ReportExportMessages.ERROR });
  };
  return { isExporting: calls.isRunning, start };
}
