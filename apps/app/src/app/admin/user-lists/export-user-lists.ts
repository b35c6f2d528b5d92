/*
 * Turns user lists into a spreadsheet and hands it to the browser-side exporter, one row per list.
 */
import { format } from 'date-fns';
import { exportXlsx } from '#platform/file/export-xlsx.ts';
import type { UserListRecord } from '#app/shared/user-list-data/user-list-record.ts';
import { ownerOf } from './user-list-filters.ts';
import { UserListMessages as messages } from './user-list-messages.ts';

export function exportUserLists(lists: readonly UserListRecord[]): Promise<void> {
  // The cells must keep the order of the header texts. Several period or term IDs share one cell,
  // separated by commas, and flags become words.
  const rows = lists.map(list => [
    list.title,
    list.uuid,
    list.periodSourceIds.join(', '),
    list.termSourceIds.join(', '),
    ownerOf(list),
    list.updateTime && format(list.updateTime, 'MMM dd, yyyy'),
    list.public ? messages.COL_PUBLIC : messages.LABEL_PRIVATE,
    list.memberCount,
    list.active ? messages.COL_ACTIVE : messages.LABEL_INACTIVE,
    list.isHomeroom ? messages.YES : messages.NO,
  ]);
  return exportXlsx(messages.EXPORT_HEADER, rows, 'userLists.xlsx');
}
