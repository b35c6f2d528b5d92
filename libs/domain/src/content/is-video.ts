/** Whether a card's view shows a video. Posts and videos arrive in the same kind of view. */
export const isVideo = (view: object): boolean =>
  !!(('videoUrl' in view && view.videoUrl) || ('cloudflareUid' in view && view.cloudflareUid));
