/*
 * Maps report categories to loaders for the code behind their filters. Each loader imports its
 * module when called and resolves to the inject function itself, not to its result, so the caller
 * still has to run it.
 */
import { ReportCategory } from '#domain/report/report-category.ts';
import type { ReportFamilies } from './admin/scheduled-reports/report-families.ts';

/** The features whose reports can be scheduled. */
export const ReportFamilyRegistry: ReportFamilies = {
  [ReportCategory.HALL_PASS]: async () =>
    (await import('./school/hall-pass/reports/hall-pass-filters.ts')).injectHallPassFamily,
  [ReportCategory.CHECK_IN]: async () =>
    (await import('./school/checkin/reports/checkin-filters.ts')).injectCheckinFamily,
  [ReportCategory.PBIS]: async () =>
    (await import('./school/behaviors/reports/behavior-filters.ts')).injectBehaviorFamily,
  [ReportCategory.FLEX]: async () =>
    (await import('./school/flex-time/reports/flex-filters.ts')).injectFlexFamily,
};
