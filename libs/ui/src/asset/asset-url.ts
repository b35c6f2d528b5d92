declare global {
  /**
   * The URL prefix of the schools' pictures and files, ending in "/". It is set at start-up or by a
   * phone shell.
   */
  var SORLA_ASSET_URL_PREFIX: string | undefined;
}

/** Stored paths are relative to the asset host. URLs stay as they are. */
export function toAssetUrl(path: string): string {
  if (!path || /^(\/|(https?|blob|data):)/.test(path)) return path;
  return (globalThis.SORLA_ASSET_URL_PREFIX ?? '') + path;
}

/** Adds a parameter to the URL, so that the browser loads a changed picture again. */
export function addTimestampParam(url: string): string {
  const fresh = new URL(url);
  fresh.searchParams.set('timestamp', String(Date.now() % 1000));
  return fresh.href;
}
