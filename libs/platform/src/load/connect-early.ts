/** Connects to the host of this URL before the first call needs it, which saves that call some round trips. */
export function connectEarly(url: string): void {
  const link = document.createElement('link');
  link.rel = 'preconnect';
  link.crossOrigin = 'anonymous';
  link.href = url;
  document.head.append(link);
}
