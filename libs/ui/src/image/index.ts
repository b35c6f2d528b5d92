export { SlImageComponent } from './sl-image-component.ts';
export { SlProgressiveImageComponent } from './sl-progressive-image-component.ts';
