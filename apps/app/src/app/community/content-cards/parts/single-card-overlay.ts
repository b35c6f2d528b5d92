import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';

/** The overlay around a long card that is only its short card. */
export const SINGLE_CARD_OVERLAY: OverlayConfig = {
  mobileTransparentNav: true,
  contentBackground: 'transparent',
  fullContentBackground: 'var(--sl-bg-raised)',
};
