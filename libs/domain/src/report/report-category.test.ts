/*
 * Checks that report types map to their category and that anything else throws.
 */
import { expect, it } from 'vitest';
import { ReportCategory, reportTypeToCategory } from './report-category.ts';
import { ReportType } from './report-type.ts';

it('knows the category of every report but the automation counters', () => {
  const { PBIS_AUTOMATION_COUNT, ...reports } = ReportType;
  const categories = Object.values(reports).map(reportTypeToCategory);
  expect(categories).toHaveLength(30);
  expect(reportTypeToCategory('flex-staff')).toBe(ReportCategory.FLEX);
  // 'flex_staff' starts like a flex report but isn't a report type, so a matching prefix alone
  // isn't enough.
  for (const unknown of [PBIS_AUTOMATION_COUNT, 'flex_staff', '']) {
    expect(() => reportTypeToCategory(unknown)).toThrow('Invalid report type');
  }
});
