import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

const above = (...segments: string[]) => [
  '/',
  { outlets: { [OverlayOutlet.OVERLAY]: ['banner', ...segments] } },
];

/** Returns the link to the editor, for this banner or for a new one. */
export const bannerEditorLink = (bannerHash?: string) =>
  above('editor', ...(bannerHash ? [bannerHash] : []));

export const bannerViewLink = (bannerHash: string) => above('view', bannerHash);
