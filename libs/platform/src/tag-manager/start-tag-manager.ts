import { loadScript } from '../load/load-script.ts';

const SDK_URL = 'https://www.googletagmanager.com/gtm.js';

/** With `gtm_auth` and `gtm_preview` it is one of the container's environments for trying out. */
export interface TagManagerContainer {
  readonly id: string;
  readonly gtm_auth?: string;
  readonly gtm_preview?: string;
}

/** Answers the list from which the tag manager takes its events. Where it is blocked, nobody does. */
export function startTagManager(container: TagManagerContainer): object[] {
  // The hosted analytics use the same list.
  const { dataLayer = [] } = globalThis as { dataLayer?: object[] };
  dataLayer.push({ event: 'gtm.js', 'gtm.start': Date.now() });
  // One of the tags brings a chat, which shall stay away until somebody asks for it.
  Object.assign(globalThis, { dataLayer, hsConversationsSettings: { loadImmediately: false } });
  loadScript(`${SDK_URL}?${new URLSearchParams({ ...container })}`).catch(() => undefined);
  return dataLayer;
}
