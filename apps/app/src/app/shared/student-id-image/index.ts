// The frame shows the user's own photo, so the service lives below it.
export { StudentIdImageService } from '#app/session/id-photo';
export { type PhotoChange, injectPhotoUploader } from './inject-photo-uploader.ts';
