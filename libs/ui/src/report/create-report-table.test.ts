/*
 * Checks how a report table pages, sorts, filters, retries and edits its rows while a mock answers
 * its calls. The tests build their tables through `createTable` and steer the answers through the
 * shared `fetch`, which is reset before each test, whereas the shared `filter` keeps its last
 * value. Loading is asynchronous, so they poll with `vi.waitFor`, or call `TestBed.tick()` where a
 * call has to start at a definite moment.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { refreshOn } from '../stream-manager/refresh-on.ts';
import { StreamManager } from '../stream-manager/stream-manager.ts';
import {
  type ReportPage,
  type ReportQuery,
  type ReportTable,
  createReportTable,
} from './create-report-table.ts';

interface Row {
  /**
   * Optional, so that a test can leave it out and make `idOf` return undefined.
   */
  readonly id?: number;
  readonly name: string;
}
const rows: Row[] = [
  { id: 7, name: 'Noor' },
  { id: 8, name: 'Kofi' },
];
const fetch = vi.fn<(query: ReportQuery) => Promise<ReportPage<Row>>>();
const filter = signal({});

const createTable = () =>
  TestBed.runInInjectionContext(() =>
    createReportTable<Row>({
      name: 'PassHistory',
      filter,
      fetch,
      // Neither column sets `isTitle`, so `id` becomes the title, as the first one that isn't a
      // tag. Only `name` can be dropped for lack of room.
      columns: () => [
        { key: 'id', header: 'ID' },
        { key: 'name', header: 'Name', priority: 'low' },
      ],
      idOf: ({ id }) => id,
    }),
  );

beforeEach(() => {
  localStorage.clear();
  // At the default limit of 100, 250 rows make three pages, with the offsets 0, 100 and 200.
  fetch.mockReset().mockResolvedValue({ items: rows, pageToken: 250 });
});

it('starts at the first page whenever the filter or the order changes', async () => {
  const table = createTable();
  const queries = async () => {
    await vi.waitFor(() => expect(table.tableLoading()).toBe(false), { interval: 10 });
    // Taking the recorded calls out leaves the next expectation with only the calls made since.
    return fetch.mock.calls
      .splice(0)
      .map(([{ offset, limit, sort }]) => [offset, limit, sort?.active]);
  };
  expect(await queries()).toEqual([[0, 100, undefined]]);
  table.setLimitAndOffset(100, 200);
  expect(await queries()).toEqual([[200, 100, undefined]]);
  table.sortBy({ active: 'name', direction: 'asc' });
  expect(await queries()).toEqual([[0, 100, 'name']]);
  // A new limit resets the offset to 0, so the table has to set the limit first and the offset
  // second. In the opposite order this call would ask for offset 0.
  table.setLimitAndOffset(200, 200);
  expect(await queries()).toEqual([[200, 200, 'name']]);
  // Each `{}` is a new object and therefore a change, but the debounce merges the two into one
  // call. The limit and the order survive it.
  filter.set({});
  filter.set({});
  TestBed.tick();
  expect(await queries()).toEqual([[0, 200, 'name']]);
});

it('keeps its rows while others load, and reports a failure', async () => {
  const table = createTable();
  TestBed.runInInjectionContext(() => refreshOn('People', table));
  expect(table.isFirstLoad()).toBe(true);
  await vi.waitFor(() => expect(table.rows()).toBe(rows));
  fetch.mockRejectedValueOnce(new Error('No connection'));
  table.setLimitAndOffset(100, 100);
  TestBed.tick();
  expect([table.tableLoading(), table.rows()]).toEqual([true, rows]);
  await vi.waitFor(() => expect(table.error()).toEqual(new Error('No connection')));
  // Forgets the earlier calls but keeps the default answer, so that the count below covers the
  // retry alone. The table retries by itself and is also registered with `refreshOn`, yet one call
  // has to be enough.
  fetch.mockClear();
  // As when the connection returns.
  void TestBed.inject(StreamManager).restartAllStreams();
  await vi.waitFor(() => expect(table.error()).toBeUndefined());
  await vi.waitFor(() => expect(table.tableLoading()).toBe(false));
  TestBed.tick();
  expect(fetch).toHaveBeenCalledOnce();
});

it('returns to the previous page if the last one has lost its rows', async () => {
  const table = createTable();
  // 200 rows fill two pages, so the empty answer at offset 200 moves the table to min(200, 1 *
  // 100) = 100, which triggers a second call that finds rows.
  fetch.mockImplementation(({ offset }) =>
    Promise.resolve({ items: offset < 200 ? rows : [], pageToken: 200 }),
  );
  table.setLimitAndOffset(100, 200);
  await vi.waitFor(() => expect([table.offset(), table.rows()]).toEqual([100, rows]));
});

it('shows the answer to the last call, even if an earlier one arrives later', async () => {
  let answerLate!: (page: ReportPage<Row>) => void;
  fetch.mockReturnValueOnce(new Promise(resolve => (answerLate = resolve)));
  const table = createTable();
  // Starts the first call, which takes the pending promise. Otherwise the new order could be part
  // of the first call, and nothing would be late.
  TestBed.tick();
  table.sortBy({ active: 'name', direction: 'asc' });
  await vi.waitFor(() => expect(table.rows()).toBe(rows));
  answerLate({ items: [], pageToken: 0 });
  // Lets the late answer pass through the loader. Being empty, it would also move the offset if
  // the loader didn't check for an aborted call.
  await new Promise(resolve => setTimeout(resolve));
  expect(table.rows()).toBe(rows);
});

it('replaces and removes rows by their ID', async () => {
  const table = createTable();
  await vi.waitFor(() => expect(table.rows()).toBe(rows));
  table.replaceRow(rows[1]!, { id: 8, name: 'Kofi Mensah' });
  table.removeRow(rows[0]!);
  // Checked without waiting, because the removal also starts a reload, whose answer would bring
  // back both original rows.
  expect([table.rows(), table.pageToken()]).toEqual([[{ id: 8, name: 'Kofi Mensah' }], 249]);
});

// Rows without an ID are told apart by their position, as `row 0` and `row 1`. If undefined were
// compared with undefined, removing one would remove both.
it('tells rows apart that lack their ID', async () => {
  const incomplete = [{ name: 'Noor' }, { name: 'Kofi' }];
  fetch.mockResolvedValue({ items: incomplete, pageToken: 2 });
  const table = createTable();
  await vi.waitFor(() => expect(table.rows()).toBe(incomplete));
  table.removeRow(incomplete[0]!);
  expect(table.rows()).toEqual([incomplete[1]]);
});

it.each<[string, (table: ReportTable<Row>) => void]>([
  ['replaced', table => table.replaceRow(rows[1]!, { id: 8, name: 'Kofi Mensah' })],
  ['removed', table => table.removeRow(rows[0]!)],
  ['changed elsewhere', table => table.reload()],
])('ignores the answer to a call that began before a row was %s', async (_, change) => {
  const table = createTable();
  await vi.waitFor(() => expect(table.rows()).toBe(rows));
  let answerLate!: (page: ReportPage<Row>) => void;
  // This answer stays open while the row changes. The resource can't reload during such a first
  // load for new parameters, so the table has to change its parameters to replace the call.
  fetch.mockReturnValueOnce(new Promise(resolve => (answerLate = resolve)));
  table.sortBy({ active: 'name', direction: 'asc' });
  TestBed.tick();
  const current = [{ id: 8, name: 'Kofi Mensah' }];
  fetch.mockResolvedValue({ items: current, pageToken: 1 });
  change(table);
  TestBed.tick();
  answerLate({ items: rows, pageToken: 2 });
  await vi.waitFor(() => expect(table.tableLoading()).toBe(false));
  expect(table.rows()).toBe(current);
});

// With 101 rows, the removal leaves 100, and none follow offset 100, so the table steps back to 0.
// With 250, it leaves 249, and the following rows move up into the same offset.
it.each([
  ['the page before it', 101, 0],
  ['the rows after it', 250, 100],
])('a page that has lost its rows is replaced by %s', async (_, pageToken, offset) => {
  fetch.mockResolvedValue({ items: [rows[0]!], pageToken });
  const table = createTable();
  table.setLimitAndOffset(100, 100);
  await vi.waitFor(() => expect(table.pageToken()).toBe(pageToken));
  fetch.mockClear().mockResolvedValue({ items: [rows[1]!], pageToken: pageToken - 1 });
  table.removeRow(rows[0]!);
  await vi.waitFor(() => expect(table.rows()).toEqual([rows[1]]));
  expect(fetch.mock.calls).toMatchObject([[{ offset }]]);
});

// Of 3 rows, 2 remain after the removal but only 1 is held, and 0 + 1 < 2 causes the reload.
// Without it, the row that moved up would appear on neither page.
it('loads a page again that has lost one of its rows, so that the next page skips none', async () => {
  fetch.mockResolvedValue({ items: rows, pageToken: 3 });
  const table = createTable();
  await vi.waitFor(() => expect(table.rows()).toBe(rows));
  const moved = [rows[1]!, { id: 9, name: 'Mei' }];
  fetch.mockResolvedValue({ items: moved, pageToken: 2 });
  table.removeRow(rows[0]!);
  await vi.waitFor(() => expect(table.rows()).toBe(moved));
});

it("remembers the user's choice of columns, and ignores invalid stored values", () => {
  const shown = () =>
    createTable()
      .layout()
      .columns.map(({ key }) => key);
  // Each call builds a new table, so the choice can only arrive through `localStorage`.
  createTable().toggleColumn('name');
  expect(shown()).toEqual(['id']);
  createTable().toggleColumn('name');
  expect(shown()).toEqual(['id', 'name']);
  createTable().toggleColumn('name');
  localStorage.setItem(localStorage.key(0)!, '{broken');
  expect(shown()).toEqual(['id', 'name']);
  // The user can't hide the column that names the row.
  createTable().toggleColumn('id');
  expect(shown()).toEqual(['id', 'name']);
});

it('reports columns without room, and shows one that the user asks for', () => {
  const table = createTable();
  const inMenu = () =>
    table
      .toggleColumns()
      .map(({ hidden, lacksRoom }) => [!hidden && 'shown', lacksRoom && 'no room']);
  // Both columns need at least 8 rem, so only the title stays in 9.
  table.room.set(9);
  expect(inMenu()).toEqual([
    ['shown', false],
    [false, 'no room'],
  ]);
  // The column is out of view, so toggling it means showing it, even though the table then needs
  // 16 rem and has to scroll.
  table.toggleColumn('name');
  expect(inMenu()).toEqual([
    ['shown', false],
    ['shown', false],
  ]);
  // Now it is in view, so toggling hides it. The menu then no longer blames the lack of room.
  table.toggleColumn('name');
  expect(inMenu()).toEqual([
    ['shown', false],
    [false, false],
  ]);
});
