import { readSpreadsheet } from '#platform/file/read-spreadsheet.ts';
import { IdUploadMessages as Messages } from './id-upload-messages.ts';

export interface TemplateRow {
  readonly idNumber: string;
  readonly fileName: string;
}

type TemplateResult =
  | { readonly valid: true; readonly rows: readonly TemplateRow[] }
  | { readonly valid: false; readonly error: string };

/** Reads a completed template. Its two columns may stand in any order and among others. */
export async function validateTemplateFile(
  file: File,
  read = readSpreadsheet,
): Promise<TemplateResult> {
  const cells = await read(file).catch(() => undefined);
  if (!cells) return { valid: false, error: Messages.TEMPLATE_UNREADABLE };
  const [header, ...lines] = cells
    .map(row => row.map(cell => cell.trim()))
    .filter(row => row.some(Boolean));
  if (!header) return { valid: false, error: Messages.TEMPLATE_EMPTY };

  const names = header.map(cell => cell.toLowerCase().replaceAll(' ', ''));
  const [id, photo] = [names.indexOf('idnumber'), names.indexOf('filename')];
  if (id < 0 || photo < 0) return { valid: false, error: Messages.TEMPLATE_COLUMNS };
  const rows = lines
    .map(line => ({ idNumber: line[id] ?? '', fileName: line[photo] ?? '' }))
    .filter(({ fileName }) => fileName);
  // Without rows, the backend would match the files by their names, which is the other method.
  return rows.length ? { valid: true, rows } : { valid: false, error: Messages.TEMPLATE_NO_ROWS };
}
