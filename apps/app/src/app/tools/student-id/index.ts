export { StudentIdService } from './student-id-service.ts';
