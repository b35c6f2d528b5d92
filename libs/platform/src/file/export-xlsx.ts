import { runSpreadsheetJob } from './run-spreadsheet-job.ts';
import { saveBytesAsFile } from './save-bytes-as-file.ts';
import type { Table } from './spreadsheet-jobs.ts';

/** Offers a table to the user as a spreadsheet with that name. */
export async function exportXlsx(
  header: readonly string[],
  rows: Table,
  fileName: string,
): Promise<void> {
  const bytes = await runSpreadsheetJob('writeXlsx', [header, ...rows]);
  saveBytesAsFile(new Blob([bytes]), fileName);
}

/** Offers the table as comma-separated text. */
export async function exportCsv(
  header: readonly string[],
  rows: Table,
  fileName: string,
): Promise<void> {
  const text = await runSpreadsheetJob('writeCsv', [header, ...rows]);
  // Without the mark at the start, office programs garble accents.
  saveBytesAsFile(new Blob(['\ufeff', text], { type: 'text/csv' }), fileName);
}
