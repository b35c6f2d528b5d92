/*
 * Turns the callbacks of the phone shell's plugins into promises and streams. Each use of a plugin
 * first goes through `plugins()`, which waits until the runtime is ready. Where a plugin is
 * absent, the methods give an empty text, a refusal or no effect instead of an error. `startup`
 * has to run before messages, clicks and token changes can reach the streams.
 */
import type { Observable } from 'rxjs';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { AppRuntimeService } from '../device/app-runtime-service.ts';
import { phoneShell } from '../device/phone-shell.ts';
import type { FirebaseMessaging, PushMessage, PushPermissionStatus } from './firebase-messaging.ts';
import { PushBase, whenKiosk } from './push-base.ts';

/** Receives through the phone shell, also while the application sleeps. */
export class FirebaseMessagingNative extends PushBase implements FirebaseMessaging {
  readonly name = 'Native';
  private readonly claims$: Observable<IdTokenClaims | undefined>;
  private readonly runtime: Pick<AppRuntimeService, 'ready'>;

  constructor(
    claims$: Observable<IdTokenClaims | undefined>,
    runtime: Pick<AppRuntimeService, 'ready'>,
  ) {
    super();
    this.claims$ = claims$;
    this.runtime = runtime;
  }

  async startup(): Promise<void> {
    const { FirebasePlugin: push } = await this.plugins();
    push?.onTokenRefresh(() => this.tokenRefresh$.next());
    // `messageType` and `tap` are split off here, so `data` holds all the other fields of the
    // push.
    push?.onMessageReceived(({ messageType, tap, ...data }) => {
      // Other types are dropped before a subscriber sees them.
      if (messageType !== 'data' && messageType !== 'notification') return;
      const message = { type: messageType, data } as PushMessage;
      this.messageReceived$.next(message);
      // A tapped notification goes out twice, first as received and then as clicked. A tapped data
      // message counts only as received.
      if (tap && messageType === 'notification') this.reportClick(message);
    });
    whenKiosk(this.claims$).subscribe(() => void this.deleteCurrentToken());
  }

  async getToken(): Promise<string> {
    const { FirebasePlugin: push } = await this.plugins();
    if (!push) return '';
    return new Promise((resolve, reject) =>
      push.getToken(
        token => resolve(token ?? ''),
        reason => reject(new Error(reason)),
      ),
    );
  }

  async getDeviceId(): Promise<string> {
    return (await this.plugins()).device?.uuid ?? '';
  }

  /** Only the diagnostic plugin can tell a refusal from a user who was never asked. */
  async getPermissionStatus(): Promise<PushPermissionStatus> {
    const diagnostic = (await this.plugins()).cordova?.plugins?.diagnostic;
    // The push plugin answers only yes or no, so "unknown" can't result on this path.
    if (!diagnostic?.getRemoteNotificationsAuthorizationStatus) return this.ask('hasPermission');
    try {
      const status = await new Promise<string>((resolve, reject) =>
        diagnostic.getRemoteNotificationsAuthorizationStatus!(resolve, reject),
      );
      // With the values in the test, "not_determined" gives "unknown", "authorized" gives
      // "granted", and any other status, such as "denied_always", gives "denied".
      if (status === diagnostic.permissionStatus.NOT_REQUESTED) return 'unknown';
      return status === diagnostic.permissionStatus.GRANTED ? 'granted' : 'denied';
    } catch {
      return this.ask('hasPermission');
    }
  }

  requestPermission(): Promise<PushPermissionStatus> {
    return this.ask('grantPermission');
  }

  async deleteCurrentToken(): Promise<void> {
    (await this.plugins()).FirebasePlugin?.unregister();
  }

  /**
   * Both questions take the same pair of callbacks. An error from the plugin resolves to "denied"
   * and does not reject, so callers need no handling for it.
   */
  private async ask(question: 'hasPermission' | 'grantPermission'): Promise<PushPermissionStatus> {
    const { FirebasePlugin: push } = await this.plugins();
    if (!push) return 'denied';
    return new Promise(resolve =>
      push[question](
        isGranted => resolve(isGranted ? 'granted' : 'denied'),
        () => resolve('denied'),
      ),
    );
  }

  /** The plugins exist only some time after the start. */
  private async plugins(): Promise<typeof phoneShell> {
    await this.runtime.ready();
    return phoneShell;
  }
}
