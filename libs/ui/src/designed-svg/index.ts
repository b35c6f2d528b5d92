/** @public */
export type * from './designed-svg.ts';
/** @public */
export { fromIDesignedSvg, toIDesignedSvg } from './designed-svg-mapper.ts';
/** @public */
export { DesignedSvgSlots } from './designed-svg-slots.ts';
/** @public */
export { SlDesignedSvgComponent } from './sl-designed-svg-component.ts';
export { SlDesignedSvgViewerComponent } from './sl-designed-svg-viewer-component.ts';
