export { SlGalleryPhotoEventStreamComponent } from '../preview/sl-gallery-photo-event-stream-component.ts';
export { SlPhotoGalleryAddPhotoComponent } from '../preview/sl-photo-gallery-add-photo-component.ts';
export {
  SlPhotoGalleryPreviewComponent,
  SlPhotoGalleryPreviewEmptyDirective,
} from '../preview/sl-photo-gallery-preview-component.ts';
export { SlTopOfFeedComponent } from '../preview/sl-top-of-feed-component.ts';
