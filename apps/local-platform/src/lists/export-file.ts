import { escapeFormula } from '#domain/csv/escape-formula.ts';

const CHUNK = 16_384;

/** Streams a table as a CSV file that spreadsheet programs can open. */
// eslint-disable-next-line @typescript-eslint/require-await -- what answers in pieces has to be async
export async function* exportFile(
  filename: string,
  rows: readonly (readonly (string | number)[])[],
) {
  const lines = rows.map(row =>
    row.map(cell => (typeof cell === 'number' ? cell : quote(cell))).join(','),
  );
  // The byte order mark tells spreadsheet programs that the text is UTF-8.
  const bytes = new TextEncoder().encode(`\uFEFF${lines.join('\r\n')}\r\n`);
  for (let start = 0; start < bytes.length; start += CHUNK) {
    yield { info: { case: 'chunk' as const, value: bytes.slice(start, start + CHUNK) } };
  }
  yield { info: { case: 'filename' as const, value: filename } };
}

function quote(text: string): string {
  return `"${escapeFormula(text).replaceAll('"', '""')}"`;
}
