/*
 * Checks how a selection follows a changing table, and which rows a bulk action gets. The tests
 * share the `rows` signal, and all but the first set it before they create a selection. The later
 * tests change the selection or the table at chosen moments of `runOnSelection`: while the
 * question loads, while it is visible and while the action runs.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { RunningSaves } from '../failure/running-saves.ts';
import { createSelection } from './create-selection.ts';

const rows = signal([{ id: 1 }, { id: 2 }, { id: 3 }]);
/**
 * `createSelection` injects services, so it can only run in an injection context.
 */
const create = () => TestBed.runInInjectionContext(() => createSelection(rows, ({ id }) => id));

it('identifies rows by their ID, and deselects those that disappear', () => {
  const selection = create();
  // Each call passes a new object, so only the ID can match it to a row.
  selection.toggle({ id: 1 });
  selection.toggle({ id: 3 });
  rows.set([{ id: 3 }, { id: 4 }]);
  expect([selection.selection(), selection.isAllSelected()]).toEqual([[{ id: 3 }], false]);
  // Row 3 is still selected, so this call clears the selection, and only the next one selects
  // everything.
  selection.masterToggle();
  expect(selection.selectionSize()).toBe(0);
  selection.masterToggle();
  expect(selection.isAllSelected()).toBe(true);
  rows.set([]);
  // `every` is true for an empty array, so an empty table needs the separate check of its length.
  expect(selection.isAllSelected()).toBe(false);
});

it('can keep hidden rows, and selects or deselects only visible ones', () => {
  rows.set([{ id: 1 }, { id: 2 }]);
  const selection = TestBed.runInInjectionContext(() =>
    createSelection(rows, ({ id }) => id, { keepsHidden: true }),
  );
  selection.toggle({ id: 1 });
  rows.set([{ id: 3 }, { id: 4 }]);
  expect([selection.selectionSize(), selection.hiddenCount()]).toEqual([1, 1]);
  // The hidden row 1 doesn't count towards "all selected", so this adds 3 and 4 to it. The second
  // call removes just those two.
  selection.toggleAll();
  expect([selection.selectionSize(), selection.isAllSelected()]).toEqual([3, true]);
  selection.toggleAll();
  expect(selection.selection()).toEqual([{ id: 1 }]);
});

/** Waits for the question and returns its button. */
const findButton = (label: string) =>
  vi.waitUntil(
    () =>
      [...document.querySelectorAll<HTMLElement>('[role=alertdialog] button')].find(
        ({ textContent }) => textContent.trim() === label,
      ),
    20_000,
  );

// Rows 2 and 3 are selected at the start, then 4 is added and 3 dropped, so the question is about
// row 2 alone. Success removes 2 and keeps 4 and the later 1. Failure keeps all three.
it.each([
  ['Cancel', 'succeeds', false, [2, 4]],
  ['Archive', 'succeeds', true, [4, 1]],
  ['Archive', 'fails', false, [2, 4, 1]],
])('answered "%s", the archive that %s: done %s, %j selected', async (button, how, done, left) => {
  rows.set([{ id: 1 }, { id: 2 }, { id: 3 }, { id: 4 }]);
  const selection = create();
  selection.toggle({ id: 2 });
  selection.toggle({ id: 3 });
  const run = vi.fn(() => {
    // The user selects another row meanwhile.
    selection.toggle({ id: 1 });
    return how === 'fails' ? Promise.reject(new Error('No')) : Promise.resolve();
  });
  const result = selection.runOnSelection({
    heading: 'Archive 1 record?',
    confirmLabel: 'Archive',
    run,
    failure: 'Failed to archive:',
  });
  // While the question loads, the user selects another row and deselects one.
  selection.toggle({ id: 4 });
  // Both toggles run before the rows of the question are determined, because `runOnSelection` has
  // only reached its first `await`.
  selection.toggle({ id: 3 });
  (await findButton(button)).click();
  await expect(result).resolves.toBe(done);
  expect(selection.selection().map(({ id }) => id)).toEqual(left);
  expect(run.mock.calls).toEqual(button === 'Archive' ? [[[{ id: 2 }]]] : []);
});

it('acts on the rows that the question names, although the table loads others meanwhile', async () => {
  rows.set([{ id: 1 }, { id: 2 }]);
  const selection = create();
  selection.selectAll();
  const saves = TestBed.inject(RunningSaves);
  const run = vi.fn(async () => {
    // The promise of `run` is registered only after `run` has returned it, so the check has to
    // wait a tick. If it throws, the result becomes false and the test fails below.
    await Promise.resolve();
    expect(saves.hasAny()).toBe(true);
  });
  const result = selection.runOnSelection({
    heading: 'Archive',
    message: asked => `Rows ${asked.map(({ id }) => id).join()}`,
    confirmLabel: 'Archive',
    run,
    failure: 'Failed to archive:',
  });
  const archive = await findButton('Archive');
  expect(document.querySelector('[role=alertdialog]')!.textContent).toContain('Rows 1,2');
  // Row 1 leaves the table and the selection while the question is visible, yet `run` still
  // receives it.
  rows.set([{ id: 2 }, { id: 3 }]);
  archive.click();
  await expect(result).resolves.toBe(true);
  expect(run).toHaveBeenCalledExactlyOnceWith([{ id: 1 }, { id: 2 }]);
});
