/*
 * Holds the texts for the list of scheduled reports, the report history and the download question,
 * together with two rules that depend on the status of a past report. reportError turns a status
 * into a sentence, and DOWNLOADABLE_STATUSES names the statuses with a file to fetch. The two
 * overlap: EmailError and SftpError have an error text and are downloadable as well, so an error
 * text alone doesn't mean that there is no file.
 */
import { PastReportStatus } from '#domain/report/past-report-status.ts';

/** The texts of the list of scheduled reports. */
export const ScheduledReportsMessages = {
  SCHEDULED_TITLE: 'Scheduled reports',
  BUTTON_SCHEDULE: 'Schedule a report',
  COL_NAME: 'Title',
  COL_CREATED_BY: 'Created by',
  COL_TYPE: 'Type',
  COL_SCHEDULE: 'Schedule',
  COL_TIME: 'Time',
  COL_DELIVERY: 'Delivery',
  COL_ACTIVE: 'Active',
  COL_EDIT: 'Edit',
  FREQUENCY_DAILY: 'Daily',
  FREQUENCY_WEEKLY: 'Weekly',
  FREQUENCY_PERIODIC: 'Each period',
  NO_RESULTS_TITLE: 'No scheduled report found',
  NO_RESULTS_DESC: 'Scheduled reports will be visible here',
  LOAD_ERROR: 'Failed to fetch scheduled reports',
  TOGGLE_ERROR: 'Failed to update active status for scheduled report',
  TOGGLE_WITHOUT_SCHEDULE:
    'The bell schedule of this report was deleted. Choose another one first.',
  SNACKBAR_CREATE_SUCCESS: 'Scheduled report created',
  SNACKBAR_UPDATE_SUCCESS: 'Scheduled report updated',
  SNACKBAR_DELETE_SUCCESS: 'Scheduled report deleted',
  SNACKBAR_TOOGLE_ACTIVE_SUCCESS: 'Scheduled report activated',
  SNACKBAR_TOOGLE_DEACTIVE_SUCCESS: 'Scheduled report deactivated',
  SCHEDULED_REPORT_CREATED_SUCCESS: 'Scheduled report created',
  SCHEDULED_REPORT_CREATED_BTN: 'View',
} as const;

export const ReportHistoryMessages = {
  HISTORY_TITLE: 'Report history',
  HISTORY_INFO: 'Every file that was sent or exported can be downloaded here again',
  STATUS_SUCCESS: 'Success',
  STATUS_ERROR: 'Failed',
  COL_STATUS: 'Status',
  COL_NAME: 'Title',
  COL_DATE: 'Date',
  COL_TIME: 'Time',
  COL_FILE: 'File',
  DOWNLOAD: 'Download',
  NO_RESULTS_TITLE: 'No past report found',
  NO_RESULTS_DESC: 'Reports will be visible here once they have run',
  LOAD_ERROR: 'Failed to fetch past reports',
  DOWNLOAD_ERROR: 'Failed to download this report',
} as const;

/** The reasons why a file is missing or was not delivered. */
const REPORT_ERRORS: Partial<Record<PastReportStatus, string>> = {
  [PastReportStatus.EmailError]: 'There was an issue sending the report to email',
  [PastReportStatus.SftpError]: 'There was an issue sending the report to sftp',
  [PastReportStatus.Error]: 'There was an issue generating the report',
  [PastReportStatus.ReportGenerationError]: 'There was an issue generating the report',
};
/**
 * A status without an entry, such as Success, takes the fallback, so callers get a string and
 * never undefined. Because the map is Partial, the compiler doesn't ask for a text when a status
 * is added to the enum.
 */
export const reportError = (status: PastReportStatus): string => REPORT_ERRORS[status] ?? '';

/** A report that could not be delivered still has a file. */
export const DOWNLOADABLE_STATUSES: readonly PastReportStatus[] = [
  PastReportStatus.Success,
  PastReportStatus.EmailError,
  PastReportStatus.SftpError,
];

/** The question about the file that a link names. */
export const DownloadReportMessages = {
  DOWNLOAD_REPORT_TITLE: 'Your report is ready',
  DOWNLOAD_PAST_REPORT_TITLE: 'Download report',
  DOWNLOAD_REPORT_CLOSE_BTN: 'Close',
  DOWNLOAD_REPORT_DOWNLOAD_BTN: 'Download',
  DOWNLOAD_REPORT_ERROR: 'The report could not be downloaded',
  // The name is inserted unchanged before "report export", so "Attendance" gives "Your Attendance
  // report export is now available." A name that ends in "report" would repeat the word.
  EXPORT_AVAILABLE: (name: string) => `Your ${name} report export is now available.`,
  DOWNLOAD_QUESTION: (name: string) => `Do you want to download ${name} report?`,
} as const;
