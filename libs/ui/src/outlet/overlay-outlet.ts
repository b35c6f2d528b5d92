/** The router outlets beside the primary one. */
export const OverlayOutlet = {
  /** Full-screen overlays. */
  OVERLAY: 'o',
  /** The people selector and the selection assigner. */
  MODAL: 'modal',
  SEARCH: 'search',
} as const;
