import { type Observable, Subject, BehaviorSubject, distinctUntilChanged, filter, map } from 'rxjs';
import { Permission } from '#domain/role/permission.ts';
import { type IdTokenClaims, grantedPermissions } from '#domain/token/id-token-claims.ts';
import type { PushMessage } from './firebase-messaging.ts';

/**
 * Emits when the device becomes a kiosk. A kiosk belongs to nobody, so it must not receive
 * anybody's messages.
 */
export const whenKiosk = (claims$: Observable<IdTokenClaims | undefined>): Observable<unknown> =>
  claims$.pipe(
    map(claims => grantedPermissions(claims).has(Permission.KIOSK_MANAGE)),
    distinctUntilChanged(),
    filter(isKiosk => isKiosk),
  );

/** What all ways of receiving messages have in common. */
export class PushBase {
  private readonly clicked$ = new BehaviorSubject<PushMessage | undefined>(undefined);

  readonly messageReceived$ = new Subject<PushMessage>();
  readonly tokenRefresh$ = new Subject<void>();
  readonly notificationClicked$: Observable<PushMessage> = this.clicked$.pipe(
    filter(message => message !== undefined),
  );

  clearLastNotificationClicked(): void {
    this.clicked$.next(undefined);
  }

  protected reportClick(message: PushMessage): void {
    this.clicked$.next(message);
  }
}
