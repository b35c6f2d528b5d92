import { create } from '@bufbuild/protobuf';
import { NotificationType } from '#domain/notification';
import { NotificationSchema } from '#generated/notification';
import { clock } from '../clock.ts';

/** What waits for a person who starts the client. */
export const startupNotifications = () =>
  [
    { title: 'Welcome back', body: 'The timetable of this week is complete.' },
    { title: 'Points', body: 'You have received 5 points.' },
  ].map((texts, index) =>
    create(NotificationSchema, {
      ...texts,
      notificationId: `startup-${index}`,
      notificationType: NotificationType.POINTS_CUSTOM,
      timestamp: BigInt(clock.now().getTime()),
      display: { case: 'displayBasic', value: {} },
    }),
  );
