/*
 * Defines the columns of the user list table for both of its layouts. Most show a field or a text
 * made from the record, and the rest use templates that the table component passes in. In a card,
 * the column of icons gives way to columns that say the same in words. The sortable keys must be
 * ones that sortLists can handle: title, owner and updateTime.
 */
import type { TemplateRef } from '@angular/core';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';
import { ownerOf } from './user-list-filters.ts';
import { UserListMessages as messages } from './user-list-messages.ts';

type Column = ColumnInfo<UserListRecord>;

/** The columns of a card for what the table shows as icons. */
const MARKS_IN_WORDS: readonly Column[] = [
  {
    key: 'public',
    header: messages.LABEL_PRIVACY,
    accessorFn: list => (list.public ? messages.COL_PUBLIC : messages.LABEL_PRIVATE),
  },
  {
    key: 'isHomeroom',
    header: messages.LABEL_HOMEROOM,
    accessorFn: ({ isHomeroom }) => (isHomeroom ? messages.YES : messages.NO),
  },
];

/**
 * The order of this array is the order of the columns. The cells argument is required for cards
 * too, since members and active use templates in both layouts.
 */
export const userListColumns = (
  cells: Record<'marks' | 'members' | 'active', TemplateRef<unknown>>,
  isCard: boolean,
): Column[] => [
  {
    key: 'title',
    header: messages.COL_TITLE,
    isTitle: true,
    width: 'flex-medium',
    sort: true,
    tooltip: true,
  },
  {
    key: 'uuid',
    header: messages.COL_LIST_ID,
    headerTooltip: messages.LIST_ID_TOOLTIP,
    customWidth: 92,
    tooltip: true,
  },
  {
    key: 'periodSourceIds',
    header: messages.COL_PERIOD_ID,
    customWidth: 80,
    priority: 'low',
    // The IDs 1 and 2 become "1, 2", and a list without periods gives an empty text.
    accessorFn: ({ periodSourceIds }) => periodSourceIds.join(', '),
  },
  {
    key: 'termSourceIds',
    header: messages.COL_TERM_ID,
    customWidth: 136,
    priority: 'low',
    accessorFn: ({ termSourceIds }) => termSourceIds.join(', '),
  },
  {
    key: 'owner',
    header: messages.COL_CREATED_BY,
    customWidth: 144,
    sort: true,
    isSummary: true,
    accessorFn: ownerOf,
  },
  {
    key: 'updateTime',
    header: messages.COL_LAST_UPDATED,
    type: 'date',
    customWidth: 116,
    priority: 'low',
    sort: true,
  },
  ...(isCard
    ? MARKS_IN_WORDS
    : [{ key: 'marks', header: '', customWidth: 76, template: cells.marks }]),
  {
    key: 'memberCount',
    header: messages.COL_MANAGE_MEMBERS,
    customWidth: 104,
    template: cells.members,
  },
  { key: 'active', header: messages.COL_ACTIVE, customWidth: 68, template: cells.active },
];
