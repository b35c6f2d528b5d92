export { StudentPictureDirective } from '../student-picture-directive.ts';
