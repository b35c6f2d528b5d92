import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';

/** The configuration of the overlay for a long card that only shows its short card. */
export const SINGLE_CARD_OVERLAY: OverlayConfig = {
  mobileTransparentNav: true,
  contentBackground: 'transparent',
  fullContentBackground: 'var(--sl-bg-raised)',
};
