import { parseUrl } from '../url/parse-url.ts';

/** A video at one of the sites whose videos can be linked. */
export interface VideoSite {
  readonly site: 'yt' | 'vimeo';
  readonly id: string;
}

const YOUTUBE = /^(?:[\w-]+\.)?(?:youtube\.com|youtube-nocookie\.com)$/;
const VIMEO = /^(?:[\w-]+\.)?vimeo\.com$/;

/** Recognises the address of a video at YouTube or Vimeo, with or without "https://". */
export function videoSiteOf(address: string): VideoSite | undefined {
  const text = address.trim();
  const withScheme = /^https?:\/\//i.test(text) ? text : `https://${text}`;
  const url = parseUrl(withScheme);
  if (!url) return undefined;
  const path = url.pathname.split('/').filter(Boolean);
  const found = (site: VideoSite['site'], id: string | null | undefined) =>
    id && /^[\w-]{5,}$/.test(id) ? { site, id } : undefined;

  if (url.hostname === 'youtu.be') return found('yt', path[0]);
  if (YOUTUBE.test(url.hostname)) {
    const isInPath = ['embed', 'shorts', 'live', 'v'].includes(path[0] ?? '');
    return found('yt', isInPath ? path[1] : url.searchParams.get('v'));
  }
  return VIMEO.test(url.hostname)
    ? found(
        'vimeo',
        path.findLast(part => /^\d+$/.test(part)),
      )
    : undefined;
}
