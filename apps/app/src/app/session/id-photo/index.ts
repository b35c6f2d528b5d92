export { StudentIdImageService } from './student-id-image-service.ts';
export { StudentPictureDirective } from './student-picture-directive.ts';
