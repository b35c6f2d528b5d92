/*
 * Receives pushes through a library that arrives only with the first call that needs it.
 * `getToken` and `deleteCurrentToken` share `hasToken`, which decides whether a deletion goes
 * through the library or straight to the browser's subscription. When a request newly brings the
 * permission, `tokenRefresh$` emits, because `getToken` gives an empty text until then.
 */
import type { Observable } from 'rxjs';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { KeyValueStore } from '../storage/key-value-store.ts';
import type { FirebaseMessaging, PushPermissionStatus } from './firebase-messaging.ts';
import { listenToWorker } from './listen-to-worker.ts';
import { pagePermission, requestPagePermission } from './page-notifications.ts';
import { PushBase, whenKiosk } from './push-base.ts';

const DEVICE_ID_KEY = 'fauxDeviceId';
const UNSUBSCRIBE_FAILED = 'messaging/token-unsubscribe-failed';

interface SdkMessage {
  readonly data?: Readonly<Record<string, string>>;
  readonly notification?: { readonly title?: string; readonly body?: string };
}

export interface WebPushSdk {
  onMessage(listener: (message: SdkMessage) => void): void;
  getToken(): Promise<string>;
  deleteToken(): Promise<unknown>;
}

/** Whether this browser can receive hosted pushes, as far as is known without loading the library. */
export const canReceiveWebPush = (): boolean =>
  'serviceWorker' in navigator &&
  'PushManager' in globalThis &&
  ['granted', 'unknown'].includes(pagePermission());

/** Receives through the hosted push service, and through the service worker while no page is in front. */
export class FirebaseMessagingWeb extends PushBase implements FirebaseMessaging {
  readonly name = 'Web';
  private readonly claims$: Observable<IdTokenClaims | undefined>;
  private readonly loadSdk: () => Promise<WebPushSdk>;
  private readonly store: Pick<KeyValueStore, 'get' | 'set'>;
  /**
   * Keeps the promise and not the text, so calls that overlap share one read and can't create two
   * IDs.
   */
  private deviceId: Promise<string> | undefined;
  /**
   * True only after this page itself has obtained a token. A reload resets it, although the
   * browser may still hold a subscription.
   */
  private hasToken = false;

  constructor(
    loadSdk: () => Promise<WebPushSdk>,
    store: Pick<KeyValueStore, 'get' | 'set'>,
    claims$: Observable<IdTokenClaims | undefined>,
  ) {
    super();
    this.loadSdk = loadSdk;
    this.store = store;
    this.claims$ = claims$;
  }

  async startup(): Promise<void> {
    // The clicks and the kiosk check are connected before the library loads, so they work even
    // while loading is slow or if it fails.
    listenToWorker(message => this.reportClick(message));
    whenKiosk(this.claims$).subscribe(() => void this.deleteCurrentToken());
    // Fills the gaps in a notification: `{ title: 'Hi' }` becomes `{ title: 'Hi', body: '' }`.
    // Without a notification the field is left out and the type is "data".
    (await this.loadSdk()).onMessage(({ notification, data = {}, ...rest }) =>
      this.messageReceived$.next({
        ...rest,
        data,
        type: notification ? 'notification' : 'data',
        ...(notification && { notification: { title: '', body: '', ...notification } }),
      }),
    );
  }

  async getToken(): Promise<string> {
    // Also spares loading the library while a token is out of reach.
    if (pagePermission() !== 'granted') return '';
    const sdk = await this.loadSdk();
    const token = await sdk.getToken().catch(async (error: unknown) => {
      // The library fails once when the provider has already forgotten the previous token.
      const isWorthRetry = (error as { code?: string }).code === UNSUBSCRIBE_FAILED;
      const second = isWorthRetry ? await sdk.getToken().catch(() => '') : '';
      // A retry that fails or gives an empty token counts as no result, and the caller then sees
      // the first error.
      if (!second) throw error;
      return second;
    });
    this.hasToken = true;
    return token;
  }

  getDeviceId(): Promise<string> {
    return (this.deviceId ??= this.readDeviceId());
  }

  getPermissionStatus(): Promise<PushPermissionStatus> {
    return Promise.resolve(pagePermission());
  }

  async requestPermission(): Promise<PushPermissionStatus> {
    // Emits nothing here, since a token was already available before the call.
    if (pagePermission() === 'granted') return 'granted';
    const status = await requestPagePermission();
    if (status === 'granted') this.tokenRefresh$.next();
    return status;
  }

  async deleteCurrentToken(): Promise<void> {
    if (this.hasToken) {
      // Cleared before the first wait, so that a second call in the meantime does not delete
      // through the library again.
      this.hasToken = false;
      await (await this.loadSdk()).deleteToken();
      return;
    }
    // A page that was reloaded while it deleted its token has left a subscription that still receives messages.
    const worker = await navigator.serviceWorker.getRegistration();
    // Does nothing if there is no registration or no subscription.
    await (await worker?.pushManager.getSubscription())?.unsubscribe();
  }

  private async readDeviceId(): Promise<string> {
    const stored = await this.store.get(DEVICE_ID_KEY);
    // Anything stored that is not a text is replaced by a new ID.
    if (typeof stored === 'string') return stored;
    const id = crypto.randomUUID();
    // The ID is handed out only after it was written, so a failed write rejects.
    await this.store.set(DEVICE_ID_KEY, id);
    return id;
  }
}
