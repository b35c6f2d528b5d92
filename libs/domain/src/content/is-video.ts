/** Posts and videos travel in the same card views. */
export const isVideo = (view: object): boolean =>
  !!(('videoUrl' in view && view.videoUrl) || ('cloudflareUid' in view && view.cloudflareUid));
