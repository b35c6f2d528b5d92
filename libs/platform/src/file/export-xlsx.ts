import { saveBytesAsFile } from './save-bytes-as-file.ts';

type Cell = string | number | boolean | Date | null | undefined;

/** Offers a table to the user as a spreadsheet of that name. */
export async function exportXlsx(
  header: readonly string[],
  rows: readonly (readonly Cell[])[],
  fileName: string,
): Promise<void> {
  const { utils, write } = await import('@e965/xlsx');
  const workbook = utils.book_new(utils.aoa_to_sheet([header, ...rows] as Cell[][]), 'Sheet 1');
  const bytes = write(workbook, { type: 'array', bookType: 'xlsx' }) as ArrayBuffer;
  saveBytesAsFile(new Blob([bytes]), fileName);
}
