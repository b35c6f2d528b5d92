/** Turns what people type as a link into a URL. Without a scheme, it is taken as a web address. */
export function ensureUrlScheme(url: string): string {
  if (!url || /^(https?:\/\/|mailto:|tel:|sms:)/i.test(url)) return url;
  return `http://${url.replace(/^\/\//, '')}`;
}
