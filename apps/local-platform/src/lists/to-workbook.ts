import type { StoredFile } from '../hosted/file-folder.ts';

/** Creates a spreadsheet file from a table. Its texts can't become formulas. */
export async function toWorkbook(
  sheetName: string,
  rows: readonly (readonly (string | number)[])[],
): Promise<StoredFile> {
  // Loaded on demand, because the library is large and rarely needed.
  const { utils, write } = await import('@e965/xlsx');
  const sheet = utils.aoa_to_sheet(rows.map(row => [...row]));
  const bytes = write(utils.book_new(sheet, sheetName), { type: 'array' }) as ArrayBuffer;
  return { type: 'application/octet-stream', bytes: new Uint8Array(bytes) };
}
