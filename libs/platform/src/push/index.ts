export {
  FirebaseMessaging,
  type PushMessage,
  type PushPermissionStatus,
} from './firebase-messaging.ts';
export { decodePushData } from './decode-push-data.ts';
