/*
 * Builds the route tree of a report page from its config. The frame route provides the config to
 * itself and its children, and the empty path redirects to the first report, so `reports` must not
 * be empty.
 */
import type { Route, Routes } from '@angular/router';
import { ReportPageComponent } from './components/report-page-component.ts';
import { ReportTableViewComponent } from './components/report-table-view-component.ts';
import { REPORT_PAGE, type ReportDefinition, type ReportPageConfig } from './report-page-config.ts';

/** The routes below a feature's "reports" page: the frame, and one child for each report. */
export function reportRoutes<F extends object>(config: ReportPageConfig<F>): Routes {
  return [
    {
      path: '',
      component: ReportPageComponent,
      providers: [{ provide: REPORT_PAGE, useValue: config }],
      children: [
        ...config.reports.map(toRoute),
        { path: '', pathMatch: 'full', redirectTo: config.reports[0]!.type },
      ],
    },
  ];
}

function toRoute<F>(report: ReportDefinition<F>): Route {
  // `ReportPageService` finds the shown report by comparing this path with `type`, so the two must
  // stay equal.
  const route = { path: report.type, title: report.title ?? report.label };
  return 'table' in report
    ? { ...route, component: ReportTableViewComponent, data: { createTable: report.table } }
    : { ...route, loadComponent: report.loadComponent };
}
