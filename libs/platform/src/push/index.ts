export {
  FirebaseMessaging,
  type PushMessage,
  type PushPermissionStatus,
} from './firebase-messaging.ts';
