/*
 * Turns notifications into alert modals or, for a finished report, into a navigation. The handlers
 * build the modal's data and pass it through openAlert() to one shared service, which remembers
 * the IDs of alerts that are opening or open and ignores a repeat. A handler returns undefined if
 * the notification lacks the content it needs. Because they call inject(), handlers must be run
 * within an injection context.
 */
import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { NotificationType } from '#domain/notification/notification-type.ts';
import { PastReportStatus } from '#domain/report/past-report-status.ts';
import type { Notification } from '#generated/notification';
import {
  type SystemAlertModalData,
  SystemAlertModalHangTime,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import type { NotificationHandler } from '../notification-handlers.ts';
import { NotificationMessages } from '../notification-messages.ts';
import { readMetadata } from '../read-metadata.ts';

const { DEFAULT, ERROR } = SystemAlertModalType;
const { CONSEQUENCE, GUIDANCE, PRAISE } = NotificationMessages;

/**
 * Shows each notification's alert only once. A push that the user taps both arrives and is opened.
 */
@Service()
class NotificationAlerts {
  private readonly modals = inject(SystemAlertModalService);
  /**
   * Holds an ID from the request until the modal closes; after that the same notification can be
   * shown again.
   */
  private readonly shownIds = new Set<string>();

  async open({ notificationId: id }: Notification, data: SystemAlertModalData): Promise<void> {
    if (this.shownIds.has(id)) return;
    // Added before the modal is awaited, or a second call could pass the check while the first is
    // still opening. An empty ID is not stored, so notifications without one don't block each
    // other.
    if (id) this.shownIds.add(id);
    const forget = () => this.shownIds.delete(id);
    try {
      (await this.modals.open({ ...data, isUnasked: true })).closed.subscribe(forget);
    } catch (error) {
      // Otherwise an alert that failed to open would block its ID for as long as the service
      // lives.
      forget();
      throw error;
    }
  }
}

const openAlert = (notification: Notification, data: SystemAlertModalData) =>
  inject(NotificationAlerts).open(notification, data);

const textsOf = ({ title, body }: Notification) => ({
  heading: stripHtml(title),
  message: stripHtml(body),
});

/**
 * Typed with string keys so that any notification type can be looked up, with undefined for one
 * that isn't listed. The satisfies clause still checks the keys against the known types.
 */
const BEHAVIOR_LOOKS: Partial<Record<string, SystemAlertModalData>> = {
  BM_PRAISE: { heading: PRAISE, iconColor: 'behavior-praise' },
  BM_GUIDANCE: { heading: GUIDANCE, iconColor: 'behavior-consequence' },
  BM_CONSEQUENCE_PRAISE: { heading: CONSEQUENCE, iconColor: 'behavior-praise' },
  BM_CONSEQUENCE_GUIDANCE: { heading: CONSEQUENCE, iconColor: 'behavior-consequence' },
} satisfies Partial<Record<NotificationType, SystemAlertModalData>>;

/**
 * The heading names the kind of behavior, so the notification's title moves down to the message
 * and its body to the message below. A type without a listed look spreads undefined, which adds no
 * heading or icon color.
 */
export const showBehavior: NotificationHandler = notification =>
  openAlert(notification, {
    modalType: DEFAULT,
    message: stripHtml(notification.title),
    subMessage: stripHtml(notification.body),
    icon: notification.iconUrl,
    ...BEHAVIOR_LOOKS[notification.notificationType],
  });

/**
 * Takes the texts from the action, not from the notification itself. One of the two is enough;
 * with both empty, no alert opens.
 */
export const showAlertContent: NotificationHandler = notification => {
  const { action } = notification;
  if (action.case !== 'actionAlertContent') return undefined;
  const { title, body } = action.value;
  if (!title && !body) return undefined;
  return openAlert(notification, {
    modalType: ERROR,
    heading: title,
    message: body,
    icon: 'sl-alert-o',
  });
};

/**
 * Only HALL_PASS_DENIED gets the error look. Any other type that is given this handler is shown
 * with the hall pass icon.
 */
export const showHallPassAnswer: NotificationHandler = notification =>
  openAlert(notification, {
    ...textsOf(notification),
    ...(notification.notificationType === 'HALL_PASS_DENIED'
      ? { modalType: ERROR }
      : { modalType: DEFAULT, icon: 'sl-hallpass-menu' }),
  });

export const showFlexTimeNews: NotificationHandler = notification =>
  openAlert(notification, {
    ...textsOf(notification),
    modalType: DEFAULT,
    icon: notification.iconUrl,
    iconColor: 'flextime',
    hangTime: SystemAlertModalHangTime.LONG,
  });

/** The page's download watcher offers the file when the URL contains the report's ID. */
export const openExportedReport: NotificationHandler = notification => {
  const report = readMetadata<{ status: number; id: number; name: string }>(notification);
  if (!report) return undefined;
  if (report.status === PastReportStatus.Success) {
    // Empty commands keep the current page, and merging keeps its other parameters: for report 7,
    // ?filter=unread becomes ?filter=unread&downloadLongJobReport=7.
    const queryParams = { downloadLongJobReport: report.id };
    return inject(Router).navigate([], { queryParams, queryParamsHandling: 'merge' });
  }
  // Reached by every status other than Success.
  return openAlert(notification, {
    modalType: ERROR,
    heading: NotificationMessages.EXPORT_FAILED,
    message: NotificationMessages.EXPORT_FAILED_MESSAGE(report.name ?? ''),
  });
};
