export { SlTilesCarouselComponent } from './sl-tiles-carousel-component.ts';
export { TilesCarouselPreset } from './tiles-carousel-preset.ts';
