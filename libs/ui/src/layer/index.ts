export { LayerTitleDirective } from './layer-title-directive.ts';
export { injectIsMobileView } from './mobile-view.ts';
export { type LayerConfig, OverlayHost } from './overlay-host.ts';
