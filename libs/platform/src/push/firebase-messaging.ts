import { Service, inject } from '@angular/core';
import { type Observable, map } from 'rxjs';
import { AppRuntimeService } from '../device/index.ts';
import { Documents } from '../documents/index.ts';
import { Identity } from '../identity/index.ts';
import { FirebaseMessagingFallback } from './firebase-messaging-fallback.ts';
import { FirebaseMessagingNative } from './firebase-messaging-native.ts';

export interface PushMessage {
  /** A "notification" has something to show. */
  readonly type: 'notification' | 'data';
  readonly data: Readonly<Record<string, string>>;
  readonly notification?: { readonly title: string; readonly body: string };
}

/** "unknown": not asked yet. "data_only": messages arrive, but nothing can be shown. */
export type PushPermissionStatus = 'granted' | 'denied' | 'unknown' | 'data_only';

/** Receives what the backend pushes to this device, in the way that the device offers. */
@Service({ factory: () => chooseMessaging() })
export abstract class FirebaseMessaging {
  abstract readonly name: 'Native' | 'Web' | 'Fallback';
  abstract readonly messageReceived$: Observable<PushMessage>;
  abstract readonly tokenRefresh$: Observable<void>;
  /** Starts with the last click, until that is cleared: it may have opened the application. */
  abstract readonly notificationClicked$: Observable<PushMessage>;

  abstract startup(): void;
  /** Both are empty where the device has none. */
  abstract getToken(): Promise<string>;
  abstract getDeviceId(): Promise<string>;
  abstract getPermissionStatus(): Promise<PushPermissionStatus>;
  abstract requestPermission(): Promise<PushPermissionStatus>;
  abstract deleteCurrentToken(): Promise<void>;
  abstract clearLastNotificationClicked(): void;
}

function chooseMessaging(): FirebaseMessaging {
  const claims$ = inject(Identity).claims$;
  return inject(AppRuntimeService).isNativeApp()
    ? new FirebaseMessagingNative(claims$)
    : new FirebaseMessagingFallback(
        inject(Documents),
        claims$.pipe(map(claims => claims?.person.personHash ?? '')),
      );
}
