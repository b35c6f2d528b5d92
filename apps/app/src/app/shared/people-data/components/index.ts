export { TeacherSearchDirective } from './teacher-search-directive.ts';
