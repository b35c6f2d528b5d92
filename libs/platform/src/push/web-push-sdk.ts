/* eslint-disable @typescript-eslint/no-deprecated -- the backend addresses devices by registration token */
import { type FirebaseOptions, initializeApp } from 'firebase/app';
import { deleteToken, getMessaging, getToken, isSupported, onMessage } from 'firebase/messaging';
import type { WebPushSdk } from './firebase-messaging-web.ts';

export async function createWebPushSdk(project: FirebaseOptions): Promise<WebPushSdk> {
  if (!(await isSupported())) throw new Error('Using FirebaseMessagingWeb on unsupported platform');
  const messaging = getMessaging(initializeApp(project));
  return {
    onMessage: listener => void onMessage(messaging, listener),
    // Passes our registration, so that messages in the background reach our service worker.
    getToken: async () =>
      getToken(messaging, { serviceWorkerRegistration: await navigator.serviceWorker.ready }),
    deleteToken: () => deleteToken(messaging),
  };
}
