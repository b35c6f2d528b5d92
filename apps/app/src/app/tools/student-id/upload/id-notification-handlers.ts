/*
 * Holds two reactions to notifications: one renews the ID images and restarts the streams named
 * ID_PHOTOS_CHANGED, the other tells the user how a bulk upload ended. Both call inject, so they
 * have to be started inside an injection context.
 */
import { inject } from '@angular/core';
import {
  SystemAlertModalHangTime,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';
import { readMetadata } from '#app/shared/notifications/read-metadata.ts';
import { ScheduledReportsHistoryService } from '#app/shared/reports/scheduled-reports-history-service.ts';
import { ID_PHOTOS_CHANGED } from './id-photos-changed.ts';
import { IdUploadResultMessages as Messages } from './id-upload-messages.ts';

export const refreshIdPhotos: NotificationHandler = () => {
  inject(StudentIdImageService).renewAll();
  return inject(StreamManager).restartStreams(ID_PHOTOS_CHANGED);
};

/**
 * Shows the result of a bulk upload, and offers the report of the photos that could not be matched.
 */
export const handleIdUploadsNotification: NotificationHandler = async notification => {
  // All injection happens before the first await, because the injection context is gone once the
  // function resumes.
  const modals = inject(SystemAlertModalService);
  const calls = injectCallRunner();
  const reports = inject(ScheduledReportsHistoryService);
  // Missing metadata or a missing count gives 0, and a failed count of 0 takes the success path
  // below.
  const {
    success = 0,
    failed = 0,
    reportId,
  } = readMetadata<{ success: number; failed: number; reportId: string }>(notification) ?? {};
  const alert = {
    heading: stripHtml(notification.title),
    hangTime: SystemAlertModalHangTime.LONG,
    isUnasked: true,
  };
  if (!failed) {
    const message = Messages.SUCCESS(success);
    await modals.open({ ...alert, modalType: SystemAlertModalType.SUCCESS, message });
    return;
  }
  // With a reportId the alert offers the download and a cancel button. Without one the confirm
  // label is empty and closeBtn is left out, so the alert only shows the two counts, for example
  // 18 successful and 2 failed.
  const isReportWanted = await modals.confirm({
    ...alert,
    modalType: SystemAlertModalType.ERROR,
    message: Messages.FAILURE,
    detailedMessage: [
      [Messages.SUCCESSFUL_UPLOADS, String(success)],
      [Messages.FAILED_UPLOADS, String(failed)],
    ],
    confirmActionBtn: reportId ? Messages.DOWNLOAD_REPORT : '',
    ...(reportId && { closeBtn: Messages.CANCEL }),
  });
  // The id is checked as well as the answer, because without it there is no report to ask for.
  if (!isReportWanted || !reportId) return;
  const download = () => reports.downloadErrorReport(reportId);
  await calls.run(download, { failed: Messages.DOWNLOAD_ERROR, onlyReads: true });
};
