import type { StoredFile } from '../hosted/file-folder.ts';

/** A table as a file of the storage that spreadsheets open. Its texts can't become formulas. */
export async function toWorkbook(
  sheetName: string,
  rows: readonly (readonly (string | number)[])[],
): Promise<StoredFile> {
  // The library is large, and most runs of the platform never need it.
  const { utils, write } = await import('@e965/xlsx');
  const sheet = utils.aoa_to_sheet(rows.map(row => [...row]));
  const bytes = write(utils.book_new(sheet, sheetName), { type: 'array' }) as ArrayBuffer;
  return { type: 'application/octet-stream', bytes: new Uint8Array(bytes) };
}
