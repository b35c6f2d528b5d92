export { LayerTitleDirective } from './layer-title-directive.ts';
export { type LayerConfig, OverlayHost } from './overlay-host.ts';
