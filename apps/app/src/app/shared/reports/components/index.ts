export { reportRoutes } from '../report-routes.ts';
export { ReportTopListComponent } from './report-top-list-component.ts';
