/*
 * Connects the page to the service worker. The listener is added before the worker hears that the
 * page is ready, because that message releases clicks which the worker holds back.
 */
import { type ClickMessage, WorkerMessageType } from '../service-worker/worker-messages.ts';
import type { PushMessage } from './firebase-messaging.ts';

/** Takes the clicks on system notifications that the service worker passes on. */
export function listenToWorker(onClick: (message: PushMessage) => void): void {
  if (!('serviceWorker' in navigator)) return;
  const container = navigator.serviceWorker;
  container.addEventListener('message', ({ data }: MessageEvent<Partial<ClickMessage> | null>) => {
    if (data?.msgType === WorkerMessageType.CLICK && data.payload) onClick(data.payload);
  });
  // `controller` is null while no worker controls the page, and then nothing is sent.
  void container.ready.then(() =>
    container.controller?.postMessage({ msgType: WorkerMessageType.READY }),
  );
}
