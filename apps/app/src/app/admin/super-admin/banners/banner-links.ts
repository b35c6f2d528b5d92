import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

const above = (...segments: string[]) => [
  '/',
  { outlets: { [OverlayOutlet.OVERLAY]: ['banner', ...segments] } },
];

/** The editor, for a new banner unless one is named. */
export const bannerEditorLink = (bannerHash?: string) =>
  above('editor', ...(bannerHash ? [bannerHash] : []));

export const bannerViewLink = (bannerHash: string) => above('view', bannerHash);
