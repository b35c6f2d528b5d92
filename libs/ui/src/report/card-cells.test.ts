import { expect, it } from 'vitest';
import { toCardCells, toCardLine } from './card-cells.ts';
import type { ColumnInfo } from './column-info.ts';
import { toReportCells } from './report-cell.ts';

const THIS_YEAR = new Date().getFullYear();
const row = {
  first: 'Noor',
  last: 'Al-Sayed',
  pass: 'Restroom',
  role: 'Student Leader',
  grade: '8',
  empty: '',
  today: new Date(THIS_YEAR, 4, 8, 14, 48),
  longAgo: new Date(2019, 4, 8, 14, 48),
  dayAndTime: `May 8, ${THIS_YEAR} 2:48 pm`,
  status: 'Ended',
  note: 'Back soon',
};
type Column = ColumnInfo<typeof row>;

const named = (key: keyof typeof row, rest: Partial<Column> = {}): Column => ({
  key,
  header: `The ${key}`,
  ...rest,
});
const inLine = (key: keyof typeof row, rest: Partial<Column> = {}) =>
  named(key, { isSummary: true, ...rest });
const icon = { iconFn: () => ({ name: 'sl-pass', color: 'red' }) };
const time = inLine('today', { type: 'time' });

const PERSON = named('first', { isTitle: true, pictureFn: () => '' });

it.each([
  [
    [inLine('pass', icon), inLine('today', { type: 'date' }), time],
    'Restroom\u00a0· May\u00a08, 2:48\u00a0pm',
  ],
  [[inLine('pass', icon), inLine('longAgo', { type: 'date' })], 'Restroom\u00a0· May\u00a08, 2019'],
  [[inLine('dayAndTime', { type: 'date' })], 'May\u00a08, 2:48 pm'],
  [[inLine('grade'), inLine('role', icon)], 'Student Leader\u00a0· The grade 8'],
  [[inLine('note')], 'The note Back soon'],
  [[inLine('note'), PERSON], 'Back soon'],
  [[inLine('empty'), inLine('pass', icon)], 'Restroom'],
])('joins the details of a card %#', (columns, line) => {
  expect(toCardLine(toReportCells(row, columns)).replace('\u202f', '\u00a0')).toBe(line);
});

it('shows the whole name and the status on a folded card, and the rest when it is open', () => {
  const columns = [
    inLine('status', { type: 'tag' }),
    PERSON,
    named('last', { isTitle: true }),
    inLine('role', { pictureFn: () => 'leader.svg' }),
    named('note'),
  ];
  const cells = toReportCells(row, columns);
  const textsOf = (isOpen: boolean) => toCardCells(cells, isOpen).map(({ text }) => text);
  expect(toCardCells(cells, false)[0]).toMatchObject({ badge: 'leader.svg' });
  expect(textsOf(false)).toEqual(['Noor Al-Sayed', 'Ended']);
  expect(textsOf(true)).toEqual(['Noor Al-Sayed', 'Ended', 'Back soon']);
});
