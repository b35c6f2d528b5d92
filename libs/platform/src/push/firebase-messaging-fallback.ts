import {
  type Observable,
  Subscription,
  defer,
  distinctUntilChanged,
  retry,
  switchMap,
  timer,
} from 'rxjs';
import type { Documents } from '../documents/documents.ts';
import type { FirebaseMessaging, PushMessage } from './firebase-messaging.ts';
import { listenToWorker } from './listen-to-worker.ts';
import { pagePermission, requestPagePermission } from './page-notifications.ts';
import { PushBase } from './push-base.ts';

const COLLECTION = 'messaging';
const HEARTBEAT = 1_800_000;
/**
 * After a failure, tries again every ten seconds. Otherwise the backend would learn of the person
 * only with the next heartbeat, and send no messages until then.
 */
const untilConnected = <T>() => retry<T>({ delay: 10_000 });

type MessageDocument = Omit<PushMessage, 'type'> & {
  /** Settings for browsers, which override those of `notification`. */
  readonly webpush?: { readonly notification?: NotificationOptions & { readonly title?: string } };
};

/**
 * For browsers without push messages. A heartbeat tells the backend that the person is online, and
 * the backend then leaves its messages in the document database.
 */
export class FirebaseMessagingFallback extends PushBase implements FirebaseMessaging {
  readonly name = 'Fallback';
  private readonly documents: Documents;
  private readonly personHash$: Observable<string>;
  private presence = new Subscription();

  /** The hash is empty while nobody is signed in. */
  constructor(documents: Documents, personHash$: Observable<string>) {
    super();
    this.documents = documents;
    this.personHash$ = personHash$;
  }

  startup(): void {
    listenToWorker(message => this.reportClick(message));
    this.personHash$.pipe(distinctUntilChanged()).subscribe(personHash => {
      this.presence.unsubscribe();
      this.presence = new Subscription();
      if (personHash) this.beHere(`${COLLECTION}/${personHash}`);
    });
  }

  getToken(): Promise<string> {
    return Promise.resolve('');
  }

  getDeviceId(): Promise<string> {
    return Promise.resolve('');
  }

  getPermissionStatus() {
    return Promise.resolve(pagePermission());
  }

  requestPermission() {
    return requestPagePermission();
  }

  deleteCurrentToken(): Promise<void> {
    return Promise.resolve();
  }

  private beHere(place: string): void {
    const { documents, presence } = this;
    const ignore = () => undefined;
    presence.add(
      timer(0, HEARTBEAT)
        .pipe(
          switchMap(() =>
            defer(() => documents.set(place, { lastUpdated: Date.now() })).pipe(untilConnected()),
          ),
        )
        .subscribe(),
    );
    presence.add(() => void documents.delete(place).catch(ignore));
    presence.add(
      documents
        .added(`${place}/messages`)
        .pipe(untilConnected())
        .subscribe(({ id, data }) => {
          this.handle(data as MessageDocument);
          documents.delete(`${place}/messages/${id}`).catch(ignore);
        }),
    );
  }

  private handle(document: MessageDocument): void {
    const message: PushMessage = {
      ...document,
      type: document.notification ? 'notification' : 'data',
    };
    this.messageReceived$.next(message);
    if (document.notification && pagePermission() === 'granted') void this.show(message, document);
  }

  private async show(message: PushMessage, { notification, webpush, data }: MessageDocument) {
    const { title = notification!.title, ...options } = webpush?.notification ?? {};
    const content = { body: notification!.body, data, ...options };
    try {
      const worker =
        'serviceWorker' in navigator && (await navigator.serviceWorker.getRegistration());
      if (worker && worker.active) {
        await worker.showNotification(title, content);
        return;
      }
      const shown = new Notification(title, content);
      shown.onclick = () => {
        window.focus();
        this.reportClick(message);
      };
    } catch (error) {
      console.warn(error); // Some browsers show them only through a service worker.
    }
  }
}
