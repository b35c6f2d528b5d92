export {
  type PictureCaption,
  SlPictureCarouselComponent,
} from './sl-picture-carousel-component.ts';
