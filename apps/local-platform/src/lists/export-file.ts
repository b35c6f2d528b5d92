import { escapeFormula } from '#domain/csv/escape-formula.ts';
import { toWorkbook } from './to-workbook.ts';

const CHUNK = 16_384;

type Table = readonly (readonly (string | number)[])[];

/** Streams a table as a file: a workbook if the name ends in ".xlsx", and otherwise CSV. */
export async function* exportFile(filename: string, rows: Table) {
  const bytes = filename.endsWith('.xlsx')
    ? (await toWorkbook(filename.replace('.xlsx', ''), rows)).bytes
    : toCsv(rows);
  for (let start = 0; start < bytes.length; start += CHUNK) {
    yield { info: { case: 'chunk' as const, value: bytes.slice(start, start + CHUNK) } };
  }
  yield { info: { case: 'filename' as const, value: filename } };
}

export function toCsv(rows: Table): Uint8Array<ArrayBuffer> {
  const lines = rows.map(row =>
    row.map(cell => (typeof cell === 'number' ? cell : quote(cell))).join(','),
  );
  // The mark at the start tells spreadsheets that the text is UTF-8.
  return new TextEncoder().encode(`\uFEFF${lines.join('\r\n')}\r\n`);
}

function quote(text: string): string {
  return `"${escapeFormula(text).replaceAll('"', '""')}"`;
}
