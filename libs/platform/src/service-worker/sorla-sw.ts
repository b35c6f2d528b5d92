// The service worker. `tools/build-worker.ts` bundles it and appends Angular's worker for caching
// and updates. The listeners here run first, so they can keep events from that worker.
import { type FirebaseOptions, initializeApp } from 'firebase/app';
import { getMessaging, isSupported, onBackgroundMessage } from 'firebase/messaging/sw';
import { type ClickedNotification, type Pages, createClickRelay } from './click-relay.ts';
import { HASHED_FILE } from './hashed-file.ts';
import { WorkerMessageType } from './worker-messages.ts';

/**
 * The part of the worker's types that is used here. They can't be loaded together with those of the
 * DOM.
 */
interface WorkerEvent extends Event {
  readonly data?: { readonly msgType?: string } | null;
  readonly notification: ClickedNotification;
  readonly request: Request;
  waitUntil(work: Promise<unknown>): void;
}
type Listener = (event: WorkerEvent) => void;

const worker = globalThis as unknown as {
  readonly clients: Pages;
  addEventListener: (type: string, listener: Listener) => void;
};

const clicks = createClickRelay(worker.clients);

worker.addEventListener('message', ({ data }) => {
  if (data?.msgType === WorkerMessageType.READY) clicks.pageIsReady();
});

worker.addEventListener('notificationclick', event => {
  event.stopImmediatePropagation();
  event.waitUntil(clicks.relay(event.notification));
});

// Only files that never change are cached. The page carries a fresh nonce, the configuration can change at
// any time, and a stream that passed through a worker could not be cancelled.
worker.addEventListener('fetch', event => {
  const { origin, pathname } = new URL(event.request.url);
  if (origin !== location.origin || !HASHED_FILE.test(pathname)) event.stopImmediatePropagation();
});

const pushListeners = startPushLibrary().catch((error: unknown) => {
  console.warn('[sorla-sw] No push messages', error);
  return undefined;
});

// A browser delivers the event that woke the worker only to listeners that exist by the end of this script.
for (const type of ['push', 'pushsubscriptionchange']) {
  worker.addEventListener(type, event => {
    event.stopImmediatePropagation();
    event.waitUntil(pushListeners.then(listeners => listeners?.get(type)?.(event)));
  });
}

/**
 * Starts the push library and returns the listeners that it tries to add. The configuration arrives
 * too late for adding them to the worker.
 */
async function startPushLibrary(): Promise<Map<string, Listener> | undefined> {
  const response = await fetch('/config.json');
  const { firebaseConfig } = (await response.json()) as { firebaseConfig?: FirebaseOptions };
  if (!firebaseConfig || !(await isSupported())) return undefined;
  const listeners = new Map<string, Listener>();
  const { addEventListener } = worker;
  worker.addEventListener = (type, listener) => void listeners.set(type, listener);
  try {
    onBackgroundMessage(getMessaging(initializeApp(firebaseConfig)), () => undefined);
  } finally {
    worker.addEventListener = addEventListener;
  }
  return listeners;
}
