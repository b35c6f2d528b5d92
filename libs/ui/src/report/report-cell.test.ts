/*
 * Checks how values of one row become the text and kind of a cell.
 */
import { expect, it } from 'vitest';
import { toReportCells } from './report-cell.ts';

/**
 * The month counts from 0, so 4 is May. The row has no role of its own, so the one in `issuedTo`
 * is used.
 */
const row = {
  passes: 0,
  time: new Date(2026, 4, 14, 13, 5),
  status: 'Not completed',
  sourceId: 12,
  issuedTo: { role: 'Student', badgeIconUrl: 'student.svg' },
};

// An empty tag falls back to plain text, whereas a column with `linkableFn` stays a link even
// without a target.
it.each([
  [{ key: 'passes' }, { kind: 'text', text: '—' }],
  [
    { key: 'passes', defaultValue: 'None' },
    { kind: 'text', text: 'None' },
  ],
  [{ key: 'time', type: 'date' }, { text: 'May 14, 2026' }],
  [{ key: 'time', type: 'time' }, { text: expect.stringMatching(/^1:05\spm$/) as string }],
  [
    { key: 'status', type: 'tag' },
    { kind: 'tag', tagColor: 'yellow' },
  ],
  [
    { key: 'missing', type: 'tag' },
    { kind: 'text', text: '—' },
  ],
  [
    { key: 'role', type: 'role' },
    { kind: 'role', text: 'Student', badge: 'student.svg' },
  ],
  [
    { key: 'sourceId', linkableFn: () => undefined },
    { kind: 'link', link: undefined },
  ],
] as const)('shows %o as %o', (column, cell) => {
  expect(toReportCells(row, [{ header: '', ...column }])[0]).toMatchObject(cell);
});
