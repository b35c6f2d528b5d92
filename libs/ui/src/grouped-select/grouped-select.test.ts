/*
 * Drives the dropdown and the sheet variant of the grouped select by pressing buttons in the
 * rendered page. The tests share a category with ready items, a category that fetches its items,
 * and the mock behind that fetch. A small host component plays the sheet: its subjects request or
 * clear the draft, and its mocks record what comes back. After a press the tests wait until the
 * fixture is stable, so that fetched rows are there to be read.
 */
import { Component, signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import {
  FormGroupedSelectComponent,
  type GroupedSelectValue,
} from './form-grouped-select-component.ts';
import { FormSheetGroupedSelectComponent } from './form-sheet-grouped-select-component.ts';
import type { GroupedSelectCategory } from './grouped-select-option.ts';

const fetchAll = vi.fn<NonNullable<GroupedSelectCategory['fetch']>>();
const mine = {
  value: 'mine',
  label: 'My lists',
  items: [
    { label: 'Chess club', value: 7 },
    { label: 'Math 6', value: 8 },
  ],
};
/**
 * Grade 7 has the same value as Chess club, so only the category tells them apart. Neither
 * category is open by default, so a list without a selection starts with the categories.
 */
const categories = [mine, { value: 'all', label: 'All lists', fetch: fetchAll }];

beforeEach(() => {
  // The mock is shared by all tests, so its calls and queued results must go before the default
  // result is set again.
  fetchAll.mockReset().mockResolvedValue([{ label: 'Grade 7', value: 7 }]);
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
});

const rows = () =>
  [...document.querySelectorAll('[role=option]')].map(row => row.textContent.trim());

async function press(fixture: ComponentFixture<unknown>, name: string) {
  const buttons = [...document.querySelectorAll<HTMLElement>('button')];
  // The trimmed text must match exactly: "Lists" doesn't find "My lists". If there is no such
  // button, the test fails here.
  buttons.find(button => button.textContent.trim() === name)!.click();
  await fixture.whenStable();
}

test('leads through the categories, and reopens the last one', async () => {
  const fixture = TestBed.createComponent(FormGroupedSelectComponent);
  fixture.componentRef.setInput('options', categories);
  const selectChange = vi.fn<(chosen: GroupedSelectValue) => void>();
  fixture.componentInstance.selectChange.subscribe(selectChange);
  const open = async () => {
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=combobox]')!.click();
    await fixture.whenStable();
  };
  await fixture.whenStable();
  await open();
  expect(rows()).toEqual(['My lists', 'All lists']);

  // Rejects a single call. The next one gets the default result from `beforeEach`.
  fetchAll.mockRejectedValueOnce(new Error('offline'));
  await press(fixture, 'All lists');
  // The category is open although its fetch failed, so the list shows no rows rather than the
  // categories.
  expect(rows()).toEqual([]);
  await press(fixture, 'Try again');
  expect(rows()).toEqual(['Grade 7']);

  await press(fixture, 'Grade 7');
  expect(selectChange).toHaveBeenCalledOnce();
  // The fetched option names no category. The list adds the one in which the option was found.
  expect(selectChange.mock.lastCall![0]).toMatchObject({ value: 7, category: { value: 'all' } });
  await open();
  expect(rows()).toEqual(['Grade 7']);
  // The three calls are the failure, the second try and the reopening.
  expect(fetchAll).toHaveBeenCalledTimes(3); // once more for the newly opened list
});

test('distinguishes a list and an activity with the same ID', async () => {
  const fixture = TestBed.createComponent(FormGroupedSelectComponent);
  // Both options have the value 7 and differ in their kind, which decides before the category
  // does.
  const items = (kind: string, label: string) => [{ label, kind, value: 7 }];
  fixture.componentRef.setInput('multiple', true);
  fixture.componentRef.setInput('options', [
    { value: 'lists', label: 'Lists', openByDefault: true, items: items('list', 'Chess club') },
    { value: 'today', label: 'Today', items: items('activity', 'Robotics') },
  ]);
  await fixture.whenStable();
  // The value can be empty, one option or an array, and `flat` turns each of them into an array.
  const labels = () => [fixture.componentInstance.value() ?? []].flat().map(({ label }) => label);
  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=combobox]')!.click();
  await fixture.whenStable();

  await press(fixture, 'Chess club');
  // Pressing the name of the open category leads back to the categories. Today can't be reached
  // otherwise.
  await press(fixture, 'Lists');
  await press(fixture, 'Today');
  await press(fixture, 'Robotics');
  expect(labels()).toEqual(['Chess club', 'Robotics']);
  // A second press removes the activity, and must leave the list with the same value.
  await press(fixture, 'Robotics');
  expect(labels()).toEqual(['Chess club']);
});

/**
 * Stands in for the sheet around the select, and binds each input and output that the draft needs.
 */
@Component({
  imports: [FormSheetGroupedSelectComponent],
  template: `
    <sl-form-sheet-grouped-select
      [options]="categories"
      [multiple]="multiple()"
      [value]="value()"
      [commitChanges$]="commits"
      [clearSelection]="clears"
      (commitChanges)="committed($event)"
      (selectChange)="cleared($event)"
    />
  `,
})
class SheetComponent {
  readonly categories = categories;
  readonly multiple = signal(true);
  readonly value = signal<GroupedSelectValue>(null);
  readonly commits = new Subject<void>();
  readonly clears = new Subject<void>();
  readonly committed = vi.fn<(chosen: GroupedSelectValue | undefined) => void>();
  readonly cleared = vi.fn();
}

// Each row holds the labels expected from two commits, one before and one after clearing. A single
// select keeps just the last option pressed.
test.each([
  [true, [['Chess club', 'Grade 7'], []]],
  [false, [['Grade 7'], []]],
])('a sheet reports its draft on request (several: %s)', async (multiple, labels) => {
  const fixture = TestBed.createComponent(SheetComponent);
  const { commits, clears, committed, cleared } = fixture.componentInstance;
  fixture.componentInstance.multiple.set(multiple);
  await fixture.whenStable();
  await press(fixture, 'My lists');
  await press(fixture, 'Chess club');
  await press(fixture, 'My lists');
  await press(fixture, 'All lists');
  await press(fixture, 'Grade 7'); // the same value in another category
  // Presses change the draft, but nothing is reported before the sheet asks.
  expect(committed).not.toHaveBeenCalled();

  commits.next();
  clears.next();
  commits.next();
  // An empty single select reports undefined, which becomes an empty array here like the empty
  // multiple one.
  const told = committed.mock.calls.map(([chosen]) =>
    [chosen ?? []].flat().map(({ label }) => label),
  );
  expect(told).toEqual(labels);
  expect(cleared.mock.calls).toEqual([[null]]);
});

test('a new value replaces the draft of a sheet', async () => {
  const fixture = TestBed.createComponent(SheetComponent);
  const { commits, committed, value } = fixture.componentInstance;
  await fixture.whenStable();
  await press(fixture, 'My lists');
  await press(fixture, 'Chess club');
  value.set([{ value: 9, label: 'Robotics' }]);
  // The new value reaches the input through change detection, so the commit has to wait for it.
  await fixture.whenStable();
  commits.next();
  expect(committed).toHaveBeenCalledWith([{ value: 9, label: 'Robotics' }]);
});
