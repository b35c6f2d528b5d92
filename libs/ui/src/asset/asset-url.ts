declare global {
  /** Where the pictures and files of the schools lie, ending in "/". The start sets it, or a phone shell. */
  var SORLA_ASSET_URL_PREFIX: string | undefined;
}

/** Stored paths are relative to the asset host; addresses, of this host or another, stay as they are. */
export function toAssetUrl(path: string): string {
  if (!path || /^(\/|(https?|blob|data):)/.test(path)) return path;
  return (globalThis.SORLA_ASSET_URL_PREFIX ?? '') + path;
}

/** Has a picture fetched again that has changed under its address. */
export function addTimestampParam(url: string): string {
  const fresh = new URL(url);
  fresh.searchParams.set('timestamp', String(Date.now() % 1000));
  return fresh.href;
}
