/*
 * Feeds small files to readSpreadsheet and compares the texts that come back. The files are
 * workbooks built with the library, text in several encodings, exports with odd quoting, and data
 * that must be refused. The last test first writes its file with writeCsv.
 */
import { type BookType, type CellObject, utils, write } from '@e965/xlsx';
import { expect, it } from 'vitest';
import { readSpreadsheet } from './read-spreadsheet.ts';
import { spreadsheetJobs } from './spreadsheet-jobs.ts';

it.each<BookType>(['xlsx', 'xls'])('keeps the IDs and days of an .%s file', async bookType => {
  // Each cell stands beside its expected text. 123 is shown as "00123", which has a leading zero
  // and the same value, so the shown text wins. 20533 is shown with a comma, so its plain digits
  // are used.
  const cells: [CellObject, string][] = [
    [{ t: 'n', v: 123456789012 }, '123456789012'],
    [{ t: 'n', v: 123, z: '00000' }, '00123'],
    [{ t: 's', v: ' 00123 ' }, '00123'],
    [{ t: 'n', v: 20533, z: '#,##0' }, '20533'],
    [{ t: 'n', v: 41338, z: 'm/d/yy' }, '2013-03-05'],
    [{ t: 'n', v: 41338.99, z: 'dd.mm.yyyy hh:mm' }, '2013-03-05'],
  ];
  const book = utils.book_new(utils.aoa_to_sheet([]), 'Empty');
  // The empty sheet before this one must be skipped, but the empty first row must keep its place,
  // so the cells come back in rows[1].
  utils.book_append_sheet(book, utils.aoa_to_sheet([[], cells.map(([cell]) => cell)]));
  const bytes = write(book, { type: 'array', bookType }) as ArrayBuffer;

  const rows = await readSpreadsheet(new File([bytes], `people.${bookType}`));
  expect(rows[1]).toEqual(cells.map(([, text]) => text));
});

const text = 'ID,Name,Born\r\n00123,"Gagnon, Élodie",3/5/13\r\n';
// In latin1, "É" is a single byte that isn't valid UTF-8 here, so the strict decoder throws and
// windows-1252 takes over. The semicolon case leaves the comma inside the quoted name alone.
it.each([
  ['UTF-8', Buffer.from(text)],
  ['UTF-8 with a mark', Buffer.from(`\ufeff${text}`)],
  ['UTF-16', Buffer.from(`\ufeff${text}`, 'utf16le')],
  ['an older code page', Buffer.from(text, 'latin1')],
  ['semicolons', Buffer.from(text.replace(/,(?! )/g, ';'))],
])('reads a text file as it was written: %s', async (_, bytes) => {
  expect(await readSpreadsheet(new File([new Uint8Array(bytes)], 'people.csv'))).toEqual([
    ['ID', 'Name', 'Born'],
    ['00123', 'Gagnon, Élodie', '3/5/13'],
  ]);
});

const HTML = `<html><head><style>td { color: #333 }</style></head><table>
  <tr><th>ID</th><th>Name</th></tr>
  <tr><td>00123</td><td>Luc&#237;a N&uacute;&ntilde;ez &Ccedil;elik O&#x27;Neil</td></tr>
  <tr><td>="00124"</td><td>A &#60;b&#62; &#38;amp; &amp;#237; &szlig;</td></tr>
</table></html>`;

// Entities are decoded only if the text starts like markup, so "Luc&#237;a" in a CSV file stays as
// it is.
it.each([
  [
    'numbers as formulas',
    'list.csv',
    'ID,Name\n="00123",Ann\n"=""00124""","=""Haddad, ""Lee"""""""\n',
    ['00123', 'Ann', '00124', 'Haddad, "Lee"'],
  ],
  ['numbers after an apostrophe', 'list.csv', "ID,Name\n'00123,'tis\n", ['00123', "'tis"]],
  ['entities in text', 'list.csv', 'ID,Name\n1,Luc&#237;a', ['1', 'Luc&#237;a']],
  [
    'an HTML table',
    'list.xls',
    HTML,
    ['00123', "Lucía Núñez Çelik O'Neil", '00124', 'A <b> &amp; &#237; ß'],
  ],
])('reads what other systems export: %s', async (_, name, content, cells) => {
  const [titles, ...rows] = await readSpreadsheet(new File([content], name));
  expect(titles).toEqual(['ID', 'Name']);
  expect(rows.flat()).toEqual(cells);
});

it.each(['photo.csv', 'photo.xlsx'])('refuses what only has the name %s', async name => {
  // As .xlsx, these bytes fail the check of the first four. As .csv, they aren't valid UTF-8, and
  // the zero bytes in the fallback text cause the error.
  const file = new File([new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0, 0, 0, 13])], name);
  await expect(readSpreadsheet(file)).rejects.toThrow();
});

it('defuses formulas in a CSV file, and reads such a file back as it was', async () => {
  const row = ['=HYPERLINK(A1)', '+1 555 0100', '@home', "'tis"];
  // The number -3 gets no apostrophe, because writeCsv escapes only strings.
  const csv = spreadsheetJobs.writeCsv([[...row, -3]]);
  expect(csv).toBe("'=HYPERLINK(A1),'+1 555 0100,'@home,'tis,-3");
  expect(await readSpreadsheet(new File([csv], 'errors.csv'))).toEqual([[...row, '-3']]);
});
