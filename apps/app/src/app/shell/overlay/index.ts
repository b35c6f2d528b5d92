export type { OverlayAction, OverlayConfig, OverlayContent } from './overlay-content.ts';
