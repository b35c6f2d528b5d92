import type { Observable } from 'rxjs';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import { phoneShell } from '../device/phone-shell.ts';
import type { FirebaseMessaging, PushMessage, PushPermissionStatus } from './firebase-messaging.ts';
import { PushBase, whenKiosk } from './push-base.ts';

/** Receives through the phone shell, also while the application sleeps. */
export class FirebaseMessagingNative extends PushBase implements FirebaseMessaging {
  readonly name = 'Native';
  private readonly claims$: Observable<IdTokenClaims | undefined>;

  constructor(claims$: Observable<IdTokenClaims | undefined>) {
    super();
    this.claims$ = claims$;
  }

  startup(): void {
    const push = phoneShell.FirebasePlugin;
    push?.onTokenRefresh(() => this.tokenRefresh$.next());
    push?.onMessageReceived(({ messageType, tap, ...data }) => {
      if (messageType !== 'data' && messageType !== 'notification') return;
      const message = { type: messageType, data } as PushMessage;
      this.messageReceived$.next(message);
      if (tap && messageType === 'notification') this.tellClicked(message);
    });
    whenKiosk(this.claims$).subscribe(() => void this.deleteCurrentToken());
  }

  getToken(): Promise<string> {
    return new Promise((resolve, reject) => {
      if (!phoneShell.FirebasePlugin) resolve('');
      phoneShell.FirebasePlugin?.getToken(
        token => resolve(token ?? ''),
        reason => reject(new Error(reason)),
      );
    });
  }

  getDeviceId(): Promise<string> {
    return Promise.resolve(phoneShell.device?.uuid ?? '');
  }

  /** Only the diagnostic plugin can tell a refusal from a user who was never asked. */
  async getPermissionStatus(): Promise<PushPermissionStatus> {
    const diagnostic = phoneShell.cordova?.plugins?.diagnostic;
    if (!diagnostic?.getRemoteNotificationsAuthorizationStatus) return this.ask('hasPermission');
    try {
      const status = await new Promise<string>((resolve, reject) =>
        diagnostic.getRemoteNotificationsAuthorizationStatus!(resolve, reject),
      );
      if (status === diagnostic.permissionStatus.NOT_REQUESTED) return 'unknown';
      return status === diagnostic.permissionStatus.GRANTED ? 'granted' : 'denied';
    } catch {
      return this.ask('hasPermission');
    }
  }

  requestPermission(): Promise<PushPermissionStatus> {
    return this.ask('grantPermission');
  }

  deleteCurrentToken(): Promise<void> {
    phoneShell.FirebasePlugin?.unregister();
    return Promise.resolve();
  }

  private ask(question: 'hasPermission' | 'grantPermission'): Promise<PushPermissionStatus> {
    return new Promise(resolve => {
      const deny = () => resolve('denied');
      if (!phoneShell.FirebasePlugin) deny();
      phoneShell.FirebasePlugin?.[question](
        isGranted => resolve(isGranted ? 'granted' : 'denied'),
        deny,
      );
    });
  }
}
