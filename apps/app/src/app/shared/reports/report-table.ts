import { inject } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import type { ReportType } from '#domain/report/report-type.ts';
import type { Permission } from '#domain/role/permission.ts';
import { type ReportTableOptions, createReportTable } from '#ui/report/create-report-table.ts';
import { archiveItem } from '#ui/report/row-actions.ts';
import type { ReportService, RowCase, RowOf } from './create-report-service.ts';
import type { ReportTableView } from './report-page-config.ts';

interface Options<Case extends RowCase> extends Omit<
  ReportTableOptions<RowOf<Case>>,
  'filter' | 'fetch'
> {
  readonly type: ReportType;
  /** The case of the messages that become the rows. */
  readonly rowCase: Case;
  /** Adds an archive button to each row and to the selection, for users with the permission. */
  readonly archive?: {
    readonly permission: Permission;
    readonly run: (rows: readonly RowOf<Case>[]) => Promise<unknown>;
  };
}

/** The table of one report. It reloads when the feature's filter is applied. */
export function reportTable<F extends object, Case extends RowCase>(
  service: ReportService<F>,
  { type, rowCase, archive, rowActions = () => [], ...options }: Options<Case>,
): ReportTableView<RowOf<Case>> {
  const mayArchive = archive && inject(PermissionsService).hasPermission(archive.permission);
  const run = mayArchive ? archive.run : undefined;
  const table = createReportTable<RowOf<Case>>({
    ...options,
    filter: service.filter,
    fetch: query => service.getReport(type, rowCase, query),
    rowActions: () => [
      ...rowActions(),
      ...(run ? [archiveItem<RowOf<Case>>(row => run([row]))] : []),
    ],
  });
  return { ...table, archive: run };
}
