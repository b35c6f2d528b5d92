import { Service, inject } from '@angular/core';
import { type Observable, map } from 'rxjs';
import { AppRuntimeService } from '../device/app-runtime-service.ts';
import { Documents } from '../documents/documents.ts';
import { HOSTED_PROJECT } from '../identity/hosted-project.ts';
import { Identity } from '../identity/identity.ts';
import { KeyValueStore } from '../storage/key-value-store.ts';
import { FirebaseMessagingFallback } from './firebase-messaging-fallback.ts';
import { FirebaseMessagingNative } from './firebase-messaging-native.ts';
import { FirebaseMessagingWeb, canReceiveWebPush } from './firebase-messaging-web.ts';

export interface PushMessage {
  /** Only a "notification" has something to show. */
  readonly type: 'notification' | 'data';
  readonly data: Readonly<Record<string, string>>;
  readonly notification?: { readonly title: string; readonly body: string };
}

/** "unknown": not asked yet. "data_only": messages arrive, but nothing can be shown. */
export type PushPermissionStatus = 'granted' | 'denied' | 'unknown' | 'data_only';

/** Receives push messages in the way that this device supports. */
@Service({ factory: () => chooseMessaging() })
export abstract class FirebaseMessaging {
  abstract readonly name: 'Native' | 'Web' | 'Fallback';
  abstract readonly messageReceived$: Observable<PushMessage>;
  abstract readonly tokenRefresh$: Observable<void>;
  /**
   * Starts with the last notification that was clicked, which may have opened the application,
   * until `clearLastNotificationClicked` is called.
   */
  abstract readonly notificationClicked$: Observable<PushMessage>;

  abstract startup(): void | Promise<void>;
  /** Both resolve to an empty text if the device has none. */
  abstract getToken(): Promise<string>;
  abstract getDeviceId(): Promise<string>;
  abstract getPermissionStatus(): Promise<PushPermissionStatus>;
  abstract requestPermission(): Promise<PushPermissionStatus>;
  abstract deleteCurrentToken(): Promise<void>;
  abstract clearLastNotificationClicked(): void;
}

function chooseMessaging(): FirebaseMessaging {
  const claims$ = inject(Identity).claims$;
  const runtime = inject(AppRuntimeService);
  if (runtime.isNativeApp()) return new FirebaseMessagingNative(claims$, runtime);
  const project = inject(HOSTED_PROJECT, { optional: true });
  if (project && canReceiveWebPush()) {
    const loadSdk = async () => (await import('./web-push-sdk.ts')).createWebPushSdk(project);
    return new FirebaseMessagingWeb(loadSdk, inject(KeyValueStore), claims$);
  }
  if (project) console.warn('Using fallback for messaging');
  const personHash$ = claims$.pipe(map(claims => claims?.person.personHash ?? ''));
  return new FirebaseMessagingFallback(inject(Documents), personHash$);
}
