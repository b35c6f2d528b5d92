/*
 * Drives the report page through its real routes and checks which dates and filters end up in the
 * backend requests, in the feature's filter and at the scheduler. `openPage` signs a user in,
 * builds one report service over a fake `getReport`, and registers a range report and a one-day
 * report under `/reports`. Each test then navigates with `open` and reads the outcome from
 * `requestedDays`, the service's filter or the document. The scheduler and the routes must be
 * registered before the first navigation.
 */
import { Injectable, computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import type { CheckInFilterState } from '#domain/report/report-filters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { toCheckInReportFiltersProto } from '#domain/report/report-filter-mappers.ts';
import type { GetReportRequest } from '#generated/stats_report';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { platformService } from '#local-platform/platform-service.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { reportRoutes } from './report-routes.ts';
import { REPORT_SCHEDULER } from './report-scheduler.ts';
import { createReportService } from './create-report-service.ts';
import { injectGradeField } from './report-filter-fields.ts';
import { reportTable } from './report-table.ts';

// One test fakes the clock, while others compare with the current day or wait in real time.
afterEach(() => vi.useRealTimers());

/**
 * Lives outside the class so that a test can check the calls without getting the instance from the
 * injector.
 */
const scheduleReport = vi.fn();

@Injectable({ providedIn: 'root' })
class Scheduler {
  readonly scheduleReport = scheduleReport;
}

/**
 * Opens the page of a feature with a report over a range, which can be scheduled, and one for a
 * single day.
 */
async function openPage(email: string, now?: Date) {
  const requests: GetReportRequest[] = [];
  const reports = platformService(StatsReportManager, { getReport: 'signed in' }, () => ({
    // `push` returns the new length, so a single expression records the request and gives the
    // answer a page token.
    getReport: request => ({ pageToken: requests.push(request) }),
  }));
  await testSession([reports, sorlaManager]);
  await TestBed.inject(AuthService).login(email, 'maple');
  // The sign-in puts a date into the store. The store freezes it, and with a fake date also `Date`
  // itself, for all later tests.
  if (now) vi.useFakeTimers({ now, shouldAdvanceTime: true });

  const service = TestBed.runInInjectionContext(() =>
    createReportService<CheckInFilterState>({
      toRequest: filter => ({ checkInFilters: toCheckInReportFiltersProto(filter) }),
    }),
  );
  const report = (type: ReportType, dates: 'range' | 'day') => ({
    type,
    dates,
    label: type,
    table: () =>
      reportTable(service, { type, rowCase: 'checkin', idOf: ({ id }) => id, columns: () => [] }),
  });
  const children = reportRoutes({
    managerType: 'checkin',
    // Hands out the one instance created above, so the filter that a test reads or sets through
    // `service` is the filter of the page.
    service: () => service,
    fields: () => {
      const grade = injectGradeField();
      return computed(() => ({ grade: grade() }));
    },
    reports: [report(ReportType.CHECKIN_HISTORY, 'range'), report(ReportType.CHECKIN, 'day')],
  });
  // The button stays hidden while this signal is undefined, so the loader has to be set for the
  // scheduling tests.
  TestBed.inject(REPORT_SCHEDULER).set(() => Promise.resolve(Scheduler));
  TestBed.inject(Router).resetConfig([{ path: 'reports', children }]);
  const harness = await RouterTestingHarness.create();

  return {
    service,
    // Opens 4 to 8 May unless told otherwise. Pass an empty query to get the default dates.
    open: (type: string, query = '?start_date=2026-05-04&end_date=2026-05-08') =>
      harness.navigateByUrl(`/reports/${type}${query}`),
    // The tick runs pending effects, which may send requests. `splice(0)` empties the list, so a
    // call returns just the requests since the previous call, as pairs of start and end day.
    requestedDays: () => {
      TestBed.tick();
      return requests
        .splice(0)
        .map(({ checkInFilters }) => [
          checkInFilters?.startDate?.day,
          checkInFilters?.endDate?.day,
        ]);
    },
  };
}

const scheduleButton = () =>
  [...document.querySelectorAll('button')].find(({ textContent }) =>
    textContent.includes('Schedule a report'),
  );

// The URL keeps 4 to 8 May throughout. The one-day report cuts the end to the start day, giving
// [4, 4], but leaves the URL alone, so the range report asks for [4, 8] again.
it('asks for one day in a report of one day, and for the whole range again after it', async () => {
  const { open, requestedDays } = await openPage('helen.marchetti@mapleridge.example');
  for (const [type, lastDay] of [
    ['checkin_history', 8],
    ['checkin', 4],
    ['checkin_history', 8],
  ] as const) {
    await open(type);
    const days = await vi.waitUntil(() => requestedDays()[0]);
    expect(days).toEqual([4, lastDay]);
  }
});

it('moves only default dates to the next day', async () => {
  const now = new Date(2026, 4, 12, 23, 59);
  const { open, service } = await openPage('helen.marchetti@mapleridge.example', now);
  const days = () => [service.filter().startDate.getDate(), service.filter().endDate.getDate()];
  // Each row holds the day of the clock, the report, its query, and the days shown before and
  // after midnight. The default range moves from 5–12 to 6–13, and the single day from 13 to 14,
  // but dates from the URL stay at 7–14.
  for (const [today, type, query, shown, shownNextDay] of [
    [12, 'checkin_history', '', [5, 12], [6, 13]],
    [13, 'checkin', '', [13, 13], [14, 14]],
    [14, 'checkin_history', '?start_date=2026-05-07&end_date=2026-05-14', [7, 14], [7, 14]],
  ] as const) {
    vi.setSystemTime(new Date(2026, 4, today, 23, 59));
    await open(type, query);
    expect(days()).toEqual(shown);
    // Sixty seconds from 23:59 lead past midnight. The tick then lets the page react to the new
    // day.
    await vi.advanceTimersByTimeAsync(60_000);
    TestBed.tick();
    expect(days()).toEqual(shownNextDay);
  }
});

it('opens a report of one day with today', async () => {
  const { open, requestedDays } = await openPage('helen.marchetti@mapleridge.example');
  await open('checkin', '');
  const today = new Date().getDate();
  // `at(-1)` is undefined while nothing has been requested, so the wait goes on until a request
  // arrives.
  expect(await vi.waitUntil(() => requestedDays().at(-1))).toEqual([today, today]);
});

it('hands the filter to the scheduler, for a report that can be scheduled', async () => {
  const { open, service } = await openPage('helen.marchetti@mapleridge.example');
  await open('checkin');
  // User and loader are the same for both reports, so the missing button depends on the report
  // alone.
  expect(scheduleButton()).toBeUndefined();

  await open('checkin_history');
  service.setAndApplyFilter('grade', '7');
  scheduleButton()!.click();
  await vi.waitFor(() =>
    expect(scheduleReport).toHaveBeenCalledWith(
      'checkin_history',
      expect.objectContaining({ grade: ['7'] }),
    ),
  );
});

it('offers no scheduling to a teacher', async () => {
  const { open } = await openPage('clara.whitlock@mapleridge.example');
  await open('checkin_history');
  // Proves that the page has rendered, as a missing button would otherwise mean nothing.
  expect(document.body.textContent).toContain('Export data');
  expect(scheduleButton()).toBeUndefined();
});
