/** What people type as a link, ready to open: without a scheme it is a web address. */
export function ensureUrlScheme(url: string): string {
  if (!url || /^(https?:\/\/|mailto:|tel:|sms:)/i.test(url)) return url;
  return `http://${url.replace(/^\/\//, '')}`;
}
