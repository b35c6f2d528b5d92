export { SlLightboxComponent } from './sl-lightbox-component.ts';
export { SlPictureLightboxComponent } from './sl-picture-lightbox-component.ts';
