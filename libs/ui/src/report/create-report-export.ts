import { inject, signal } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/index.ts';
import { ReportExportMessages } from './report-messages.ts';

/** The export of a report page: it runs once at a time, and tells how it went when it has ended. */
export function createReportExport(exportReport: () => Promise<boolean>) {
  const snackBar = inject(SystemAlertSnackBarService);
  const isExporting = signal(false);

  const start = async (): Promise<void> => {
    isExporting.set(true);
    try {
      // An export that ends without a file is answered by a notification.
      if (await exportReport()) snackBar.success(ReportExportMessages.SUCCESS);
    } catch (error) {
      console.error(error);
      snackBar.open({
        type: 'error',
        message: ReportExportMessages.ERROR,
        action: { label: ReportExportMessages.TRY_AGAIN, onClick: () => void start() },
      });
    } finally {
      isExporting.set(false);
    }
  };
  return { isExporting: isExporting.asReadonly(), start };
}
