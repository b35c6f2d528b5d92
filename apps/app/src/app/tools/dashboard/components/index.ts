export { PersonToolsDashboardComponent } from '../person-tools-dashboard-component.ts';
