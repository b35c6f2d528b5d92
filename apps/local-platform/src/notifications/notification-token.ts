import { StatusCode } from '#generated/common';
import { NotificationToken } from '#generated/services/notification_token';
import { platformService } from '../platform-service.ts';

/** This platform has no push provider that could use the tokens, so they aren't stored. */
export const notificationToken = platformService(
  NotificationToken,
  { updateDeviceToken: 'signed in' },
  () => ({
    updateDeviceToken: ({ firebaseRegistrationToken }) => ({
      status: firebaseRegistrationToken ? StatusCode.OK : StatusCode.ERROR,
    }),
  }),
);
