import { loadScript } from '../load/load-script.ts';

const SDK_URL = 'https://www.googletagmanager.com/gtm.js';

/** `gtm_auth` and `gtm_preview` select one of the container's test environments. */
export interface TagManagerContainer {
  readonly id: string;
  readonly gtm_auth?: string;
  readonly gtm_preview?: string;
}

/**
 * Starts the tag manager and returns the list from which it reads its events. Where it is blocked,
 * the list is never read.
 */
export function startTagManager(container: TagManagerContainer): object[] {
  // The hosted analytics use the same list.
  const { dataLayer = [] } = globalThis as { dataLayer?: object[] };
  dataLayer.push({ event: 'gtm.js', 'gtm.start': Date.now() });
  // One of the tags loads a support chat, which stays hidden until somebody opens it.
  Object.assign(globalThis, { dataLayer, hsConversationsSettings: { loadImmediately: false } });
  loadScript(`${SDK_URL}?${new URLSearchParams({ ...container })}`).catch(() => undefined);
  return dataLayer;
}
