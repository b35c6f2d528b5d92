export { StudentIdImageService } from './student-id-image-service.ts';
