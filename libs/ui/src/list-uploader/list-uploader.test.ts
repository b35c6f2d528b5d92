/*
 * Tests the import from the inside out. The first tables cover how columns are guessed, headings
 * skipped and rows checked, with small files written as strings. The last tests open the real
 * dialog with a `File` and operate it through its buttons. Throughout, rows must keep their index
 * from the file, whatever is skipped or removed.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { OverlayHost } from '../layer/overlay-host.ts';
import { type RowRules, checkRows } from './check-rows.ts';
import { chooseColumn, guessColumns, skipHeadings, toLines, toUploadRow } from './map-columns.ts';
import { UploadFields, type UploadRow } from './upload-fields.ts';
import { XlsListUploaderDialogComponent } from './xls-list-uploader-dialog-component.ts';

const { email, studentId, name, role, guests, count } = UploadFields;
/**
 * `count` is left out because it is required, and every list without that column would fail. The
 * order shows in messages such as "Email or Student ID".
 */
const fields = [email, studentId, name, role, guests];

it('reads each field from one column, but the guests from several', () => {
  // The blank second line is dropped, so `row` is the third. It has five cells, and the titles are
  // filled up to that width.
  const [titles, row] = toLines([
    ['E-Mail', 'Guest 1', 'Guest 2', 'email'],
    ['', ''],
    ['a@b.example', 'Ann', '', 'c@d.example', 'Bo'],
  ]);
  const columns = guessColumns(titles!.cells, fields);
  // The second e-mail title stays unassigned because the first one has taken the field.
  expect(columns).toEqual([email, guests, guests, undefined, undefined]);

  // Choosing email for column 3 takes it away from column 0. Guests keep their earlier columns,
  // and the empty "Guest 2" adds no guest.
  const chosen = chooseColumn(chooseColumn(columns, 3, email), 4, guests);
  expect(toUploadRow({ index: 1, cells: row!.cells }, chosen)).toMatchObject({
    email: 'c@d.example',
    guests: ['Ann', 'Bo'],
  });
});

it.each([
  // A column of names is none of numbers.
  [
    ['Student #', 'Gr.', 'Type', 'Student'],
    ['Student ID', 'Grade', 'Role', undefined],
  ],
  [
    ['ID', 'Type', 'Role', 'Student ID'],
    [undefined, undefined, 'Role', 'Student ID'],
  ],
])('recognizes the titles %j', (titles, names) => {
  const { grade, role } = UploadFields;
  const columns = guessColumns(titles, [studentId, grade, role]);
  expect(columns.map(field => field?.name)).toEqual(names);
});

// "/" separates lines and "," cells. In the last case `fields` has no grade, so "ID" is the one
// known title and nothing is skipped.
it.each([
  ['Class list 2026//ID,Name/1,Ann', 2],
  ['Email,Student/ID,Name/1,Ann', 0],
  ['1,Ann/2,Bo', 0],
  ['Class list 2026/ID,Grade/1,7', 0],
])('starts reading %s at row %i', (file, start) => {
  const lines = toLines(file.split('/').map(line => line.split(',')));
  // The position counts blank lines too: in the first case the titles are at 2, after the heading
  // and an empty line.
  expect(skipHeadings(lines, fields)[0]!.position).toBe(start);
});

// Each case gives a file, the rules that differ from the defaults, and the errors. Row errors
// start with the index, counted from 0 below the titles. IDs are compared as text without regard
// to case, so "A1" repeats "a1", but "123" doesn't repeat "00123". A role overrides
// `allowDuplicateRows`: the second "Student" fails, while the row without a role may repeat.
it.each<[string, Partial<RowRules>, string[]]>([
  ['Name/Ann', {}, ['Choose the column for Email or Student ID.']],
  ['Name/Ann/Ann', { allowNoIdField: true }, []],
  ['ID', {}, ['The file has no rows to import.']],
  ['ID,Name/1,Ann/,Bo', {}, ['1 Missing student ID or email']],
  ['ID/a1/00123/123/A1', {}, ['3 Same Student ID as an earlier row']],
  ['ID/1/1', { allowDuplicateRows: true }, []],
  ['ID,Role/1,Parent 1/1,Student/1,Parent 2', {}, []],
  [
    'ID,Role/1,Student/1,Student/1,',
    { allowDuplicateRows: true },
    ['1 Same Student ID as an earlier row'],
  ],
  ['ID,Email/1,a@b.example/2,a@b.example', {}, []],
  ['ID,Email/,a@b.example/,a@b.example', {}, ['1 Same Email as an earlier row']],
  ['ID/1', { fields: [studentId, count] }, ['Choose the column for Count.']],
  ['ID,Count/1,0/2,', { fields: [studentId, count] }, ['1 Missing Count']],
  ['ID/1', { fields: [studentId, { ...count, required: false }] }, []],
])('checks %s under %j', async (file, told, expected) => {
  const defaults = { allowDuplicateRows: false, allowNoIdField: false, onValidate: undefined };
  // `told` comes last so that a case can replace any default, including the fields.
  const rules = { fields, ...defaults, ...told };
  const [titles, ...lines] = file.split('/').map(line => line.split(','));
  const columns = guessColumns(titles!, rules.fields);
  const rows = lines.map((cells, index) => toUploadRow({ index, cells }, columns));

  const { formatErrors, rowErrors } = await checkRows(rows, columns, rules);
  const errors = rowErrors.map(({ recordIndex, errors }) => `${recordIndex} ${String(errors)}`);
  expect([...formatErrors, ...errors]).toEqual(expected);
});

function openDialog(file: File) {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const closed = vi.fn<(rows?: readonly UploadRow[]) => void>();
  TestBed.inject(OverlayHost)
    .openDialog<readonly UploadRow[]>(XlsListUploaderDialogComponent, { data: { file, fields } })
    .closed.subscribe(closed);
  return closed;
}
/**
 * The dialog reads the file asynchronously, hence the waiting, for up to 5 seconds.
 */
const shows = (text: string) =>
  vi.waitFor(() => expect(document.body.textContent).toContain(text), 5000);
async function press(label: string): Promise<void> {
  await shows(label);
  const buttons = [...document.querySelectorAll<HTMLElement>('sl-layer button')];
  // Compares the whole label, so a button that merely contains the text isn't pressed.
  buttons.find(({ textContent }) => textContent.trim() === label)!.click();
}

it('imports nothing until the invalid rows are removed, and the others keep their numbers', async () => {
  // Ann has no ID and fails. The blank line counts, so Bo has index 2, and the zeros of "00123"
  // must survive.
  const closed = openDialog(new File(['ID,Name\n,Ann\n\n00123,Bo'], 'list.csv'));
  await press('Import List');
  await press('Remove Rows');
  await shows('Showing 1 of 1 row');
  // Removing the rows doesn't import the rest; that takes a second press.
  expect(closed).not.toHaveBeenCalled();

  await press('Import List');
  await vi.waitFor(() => expect(closed).toHaveBeenCalled());
  expect(closed).toHaveBeenCalledExactlyOnceWith([
    { studentId: '00123', name: 'Bo', source: { index: 2, cells: ['00123', 'Bo'] } },
  ]);
});

it.each([
  ['a list without headers keeps its first row', '1234\n12345', 'list.csv', 'Showing 2 of 2 rows'],
  ['a broken file says so', 'no workbook', 'list.xlsx', 'The file could not be read'],
])('%s, and closing gives no rows', async (_, content, fileName, text) => {
  const closed = openDialog(new File([content], fileName));
  await shows(text);
  await press('Close');
  // Closing gives undefined, which callers can tell from an empty list.
  expect(closed).toHaveBeenCalledExactlyOnceWith(undefined);
});
