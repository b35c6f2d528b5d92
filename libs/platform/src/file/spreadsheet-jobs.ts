import { type CellObject, SSF, read, utils, write } from '@e965/xlsx';
import { escapeFormula, unescapeFormula } from '#domain/csv/escape-formula.ts';
import { decodeEntities } from './decode-entities.ts';

export type Cell = string | number | boolean | Date | null | undefined;
export type Table = readonly (readonly Cell[])[];

const formats = SSF as {
  is_date(format: string | number): boolean;
  format(format: string, value: number, options: { date1904: boolean }): string;
};
const CALENDAR_DAY = 'yyyy-mm-dd';

/** The slow work with spreadsheets, which runs in a worker. */
export const spreadsheetJobs = {
  /** Returns the texts of the first sheet that isn't empty, by row and column. */
  read({ bytes, name }: { bytes: ArrayBuffer; name: string }): string[][] {
    // `raw` keeps "00123" and "3/4" of a text file as they were written.
    const options = { dense: true, raw: true, cellNF: true, cellHTML: false };
    const book = isWorkbook(bytes, name)
      ? read(new Uint8Array(bytes), options)
      : read(decode(bytes), { ...options, type: 'string' });
    const date1904 = !!book.Workbook?.WBProps?.date1904;
    const sheets = book.SheetNames.map(sheet => book.Sheets[sheet]?.['!data'] ?? []);
    const rows: (readonly (CellObject | undefined)[] | undefined)[] =
      sheets.find(({ length }) => length) ?? [];
    return Array.from(rows, row => Array.from(row ?? [], cell => toText(cell, date1904)));
  },

  writeXlsx: (table: Table) =>
    write(utils.book_new(toSheet(table), 'Sheet 1'), {
      type: 'array',
      bookType: 'xlsx',
    }) as ArrayBuffer,

  writeCsv: (table: Table) =>
    utils.sheet_to_csv(
      toSheet(
        table.map(row => row.map(cell => (typeof cell === 'string' ? escapeFormula(cell) : cell))),
      ),
    ),
};

const toSheet = (table: Table) =>
  utils.aoa_to_sheet(table as Cell[][], { dense: true, dateNF: CALENDAR_DAY });

/** Checks the first bytes, since some systems export text under the name ".xls". */
function isWorkbook(bytes: ArrayBuffer, name: string): boolean {
  const start = String.fromCharCode(...new Uint8Array(bytes.slice(0, 4)));
  if (start === 'PK\x03\x04' || start === '\xd0\xcf\x11\xe0') return true;
  if (/\.xlsx$/i.test(name)) throw new Error('The file is no workbook');
  return false;
}

/**
 * Text files don't name their encoding. Text that isn't valid Unicode comes from an older office
 * program.
 */
function decode(bytes: ArrayBuffer): string {
  const [first, second] = new Uint8Array(bytes);
  const encoding = first === 0xff && second === 0xfe ? 'utf-16le' : 'utf-8';
  let text: string;
  try {
    text = new TextDecoder(encoding, { fatal: true }).decode(bytes);
  } catch {
    text = new TextDecoder('windows-1252').decode(bytes);
  }
  if (text.includes('\0')) throw new Error('The file is no text');
  // Some systems export an HTML table under the name ".xls". The library decodes few of its entities.
  return /^\s*<(?!\?xml)/i.test(text) ? decodeEntities(text) : text;
}

/**
 * Some systems write ="00123" or '00123 into a text file, so that spreadsheet programs keep the
 * zeros.
 */
const textOf = (cell: string): string =>
  /^="(.*)"$/s.exec(cell)?.[1]?.replaceAll('""', '"').trim() ??
  unescapeFormula(cell).replace(/^'(?=\d+$)/, '');

function toText(cell: CellObject | undefined, date1904: boolean): string {
  const { t: type, v: value = '', w: shown = '', z: format } = cell ?? {};
  if (type === 'e') return shown;
  if (typeof value !== 'number') return textOf(String(value).trim());
  if (format && formats.is_date(format)) return formats.format(CALENDAR_DAY, value, { date1904 });
  // A format may put zeros before an ID, but it also rounds a long one to "1.23457E+11".
  return /^0\d+$/.test(shown) && Number(shown) === value ? shown : String(value);
}
