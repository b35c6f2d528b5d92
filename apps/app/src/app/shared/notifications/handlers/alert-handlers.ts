import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { NotificationType } from '#domain/notification';
import { PastReportStatus } from '#domain/report';
import type { Notification } from '#generated/notification';
import {
  type SystemAlertModalData,
  SystemAlertModalHangTime,
  SystemAlertModalService,
  SystemAlertModalType,
} from '#ui/alert-modal';
import { stripHtml } from '#ui/html';
import type { NotificationHandler } from '../notification-handlers.ts';
import { NotificationMessages } from '../notification-messages.ts';
import { readMetadata } from '../read-metadata.ts';

const { DEFAULT, ERROR } = SystemAlertModalType;
const { CONSEQUENCE, GUIDANCE, PRAISE } = NotificationMessages;

const openAlert = (data: SystemAlertModalData) => inject(SystemAlertModalService).open(data);

const textsOf = ({ title, body }: Notification) => ({
  heading: stripHtml(title),
  message: stripHtml(body),
});

const BEHAVIOR_LOOKS: Partial<Record<string, SystemAlertModalData>> = {
  BM_PRAISE: { heading: PRAISE, iconColor: 'behavior-praise' },
  BM_GUIDANCE: { heading: GUIDANCE, iconColor: 'behavior-consequence' },
  BM_CONSEQUENCE_PRAISE: { heading: CONSEQUENCE, iconColor: 'behavior-praise' },
  BM_CONSEQUENCE_GUIDANCE: { heading: CONSEQUENCE, iconColor: 'behavior-consequence' },
} satisfies Partial<Record<NotificationType, SystemAlertModalData>>;

export const showBehavior: NotificationHandler = ({ notificationType, title, body, iconUrl }) =>
  openAlert({
    modalType: DEFAULT,
    message: stripHtml(title),
    subMessage: stripHtml(body),
    icon: iconUrl,
    ...BEHAVIOR_LOOKS[notificationType],
  });

export const showAlertContent: NotificationHandler = ({ action }) => {
  if (action.case !== 'actionAlertContent') return undefined;
  const { title, body } = action.value;
  if (!title && !body) return undefined;
  return openAlert({ modalType: ERROR, heading: title, message: body, icon: 'sl-alert-o' });
};

export const showHallPassAnswer: NotificationHandler = notification =>
  openAlert({
    ...textsOf(notification),
    ...(notification.notificationType === 'HALL_PASS_DENIED'
      ? { modalType: ERROR }
      : { modalType: DEFAULT, icon: 'sl-hallpass-menu' }),
  });

export const showFlexTimeNews: NotificationHandler = notification =>
  openAlert({
    ...textsOf(notification),
    modalType: DEFAULT,
    icon: notification.iconUrl,
    iconColor: 'flextime',
    hangTime: SystemAlertModalHangTime.LONG,
  });

/** The page's download watcher offers the file when it finds the report's ID in the URL. */
export const openExportedReport: NotificationHandler = notification => {
  const report = readMetadata<{ status: number; id: number; name: string }>(notification);
  if (!report) return undefined;
  if (report.status === PastReportStatus.Success) {
    const queryParams = { downloadLongJobReport: report.id };
    return inject(Router).navigate([], { queryParams, queryParamsHandling: 'merge' });
  }
  return openAlert({
    modalType: ERROR,
    heading: NotificationMessages.EXPORT_FAILED,
    message: NotificationMessages.EXPORT_FAILED_MESSAGE(report.name ?? ''),
  });
};
