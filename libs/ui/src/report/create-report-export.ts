import { injectCallRunner } from '../failure/index.ts';
import { ReportExportMessages } from './report-messages.ts';

/** Runs the export of a report page and shows how it ended. */
export function createReportExport(exportReport: () => Promise<void>) {
  const calls = injectCallRunner();
  const start = async (): Promise<void> => {
    await calls.run(exportReport, {
      failed: ReportExportMessages.ERROR,
      succeeded: ReportExportMessages.SUCCESS,
    });
  };
  return { isExporting: calls.isRunning, start };
}
