export { FtmStudentSchedulerComponent } from '../student/ftm-student-scheduler-component.ts';
