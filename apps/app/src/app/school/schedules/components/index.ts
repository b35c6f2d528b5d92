export { StudentScheduleTableComponent } from './student-schedule-table-component.ts';
export { StudentScheduleWidgetComponent } from './student-schedule-widget-component.ts';
