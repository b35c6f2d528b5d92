export { StudentPictureDirective } from '#app/session/id-photo/components';
