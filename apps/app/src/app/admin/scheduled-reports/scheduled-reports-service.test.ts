/*
 * Checks against an in-memory transport that getAll drops a report that it can't convert, still
 * returns the others and reports the failure once.
 */
import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { ScheduledReportsService } from './scheduled-reports-service.ts';

it('lists the reports beside one of an unknown type', async () => {
  // The IDs are the array positions, so the unknown type has ID 1 and the expected result is 0 and
  // 2.
  const scheduledReports = ['hall_pass_history', 'of a newer release', 'checkin'].map(
    (reportType, id) => ({ id, reportType }),
  );
  const transport = createRouterTransport(router =>
    router.service(StatsReportManager, { listScheduledReports: () => ({ scheduledReports }) }),
  );
  const capture = vi.fn();
  // TestBed has to be configured before the first inject, which creates the service with these
  // fakes.
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: Monitoring, useValue: { capture } },
    ],
  });
  const reports = await TestBed.inject(ScheduledReportsService).getAll();
  expect(reports.map(({ id }) => id)).toEqual([0, 2]);
  expect(capture).toHaveBeenCalledOnce();
});
