import { type ClickMessage, WorkerMessageType } from './worker-messages.ts';

interface Page {
  postMessage(message: ClickMessage): void;
  focus(): Promise<unknown>;
}

export interface Pages {
  matchAll(options: { type: 'window' }): Promise<readonly Page[]>;
  openWindow(url: string): Promise<Page | null>;
}

type Data = Readonly<Record<string, string>>;

export interface ClickedNotification {
  readonly title: string;
  readonly body: string;
  readonly data: unknown;
}

/**
 * Passes a click on a system notification from the worker to the pages, and opens a page if there
 * is none.
 */
export function createClickRelay(pages: Pages) {
  let waiting: (() => void)[] = [];
  return {
    pageIsReady(): void {
      for (const release of waiting) release();
      waiting = [];
    },

    async relay({ title, body, data }: ClickedNotification): Promise<void> {
      // The push library wraps the whole push into the data of the notifications that it shows.
      const wrapped = (data as { FCM_MSG?: { data?: Data } } | null)?.FCM_MSG;
      const message: ClickMessage = {
        msgType: WorkerMessageType.CLICK,
        payload: {
          type: 'notification',
          data: (wrapped ? wrapped.data : (data as Data | null)) ?? {},
          notification: { title, body },
        },
      };
      const open = await pages.matchAll({ type: 'window' });
      if (open[0]) {
        for (const page of open) page.postMessage(message);
        await open[0].focus();
        return;
      }
      const isReady = new Promise<void>(resolve => waiting.push(resolve));
      const page = await pages.openWindow('/');
      await isReady;
      page?.postMessage(message);
    },
  };
}
