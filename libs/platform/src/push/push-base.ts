import { type Observable, Subject, BehaviorSubject, filter } from 'rxjs';
import type { PushMessage } from './firebase-messaging.ts';

/** What all ways of receiving have in common. */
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

  protected tellClicked(message: PushMessage): void {
    this.clicked$.next(message);
  }
}
