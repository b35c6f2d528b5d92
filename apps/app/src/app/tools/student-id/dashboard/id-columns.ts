import type { TemplateRef } from '@angular/core';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { IdDashboardMessages as Messages } from './id-dashboard-messages.ts';
import type { IdRow } from './id-dashboard-service.ts';

type Cells = Record<'photo' | 'mobile' | 'status' | 'viewId' | 'active', TemplateRef<unknown>>;
type Column = ColumnInfo<IdRow>;

const nameOf = ({ firstName, lastName }: IdRow) => `${firstName} ${lastName}`;

export function idColumns(cells: Cells, isMobile: boolean, seesNumbers: boolean): Column[] {
  // prettier-ignore
  const names: Column[] = isMobile
    ? [{ key: 'mobile', header: Messages.COL_NAME, isTitle: true, accessorFn: nameOf, template: cells.mobile }]
    : [
        { key: 'picture', header: Messages.COL_PICTURE, customWidth: 72, template: cells.photo },
        { key: 'firstName', header: Messages.COL_FIRST_NAME, sort: true, isTitle: true },
        { key: 'lastName', header: Messages.COL_LAST_NAME, sort: true, isTitle: true },
      ];
  const columns: (Column | false)[] = [
    ...names,
    seesNumbers && {
      key: 'studentIdNumber',
      header: Messages.COL_ID_NUMBER,
      customWidth: 104,
      isSummary: true,
    },
    { key: 'grade', header: Messages.COL_GRADE, customWidth: 72, priority: 'low' },
    {
      key: 'roleType',
      header: Messages.COL_ROLE,
      priority: 'low',
      accessorFn: ({ roleType }) => roleFromType(roleType).name,
    },
    { key: 'status', header: Messages.COL_STATUS, customWidth: 216, template: cells.status },
    !isMobile && {
      key: 'viewId',
      header: Messages.COL_VIEW_ID,
      customWidth: 104,
      template: cells.viewId,
    },
    { key: 'active', header: Messages.COL_ACTIVE, customWidth: 76, template: cells.active },
  ];
  return columns.filter(column => !!column);
}
