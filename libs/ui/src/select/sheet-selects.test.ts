/*
 * Drives both selects of a sheet through real buttons in the document. `press` renders pending
 * changes and clicks buttons by their text. The first test opens a whole sheet and compares how it
 * closed and with which selection. The second hosts the bare list in a fixture, where two subjects
 * stand in for the buttons of a surrounding sheet.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { beforeEach, expect, test, vi } from 'vitest';
import { BottomSheetService } from '../sheet/bottom-sheet-service.ts';
import {
  FormSheetSelectComponent,
  type FormSheetSelectData,
} from './form-sheet-select-component.ts';
import { SelectElementComponent } from './select-element-component.ts';

const [five, six, seven] = [5, 6, 7].map(value => ({ label: `Grade ${value}`, value }));
const options = [five!, six!, seven!, { label: 'Grade 8', value: 8, disabled: true }];

beforeEach(() => TestBed.configureTestingModule({ providers: [provideRouter([])] }));

function press(...names: string[]) {
  for (const name of names) {
    TestBed.tick();
    const buttons = [...document.querySelectorAll<HTMLElement>('button')];
    // Takes the last match in document order. If no button has that text, the test fails here.
    buttons.findLast(({ textContent }) => textContent.trim() === name)!.click();
  }
}

// Picks are appended to the initial `six`, so the answer follows the order of pressing, not that
// of the options. With `multiple: false`, `five` replaces `six`, and the press on the disabled
// Grade 8 changes nothing.
test.each<[Partial<FormSheetSelectData>, string[], unknown]>([
  [{ multiple: true }, ['Grade 5', 'Grade 7', 'Done'], ['submit', [six, five, seven]]],
  [{ multiple: true }, ['Unselect all', 'Done'], ['submit', []]],
  [{ multiple: false }, ['Grade 5', 'Grade 8', 'Done'], ['submit', [five]]],
  [{ multiple: false, canCancel: true }, ['Grade 5', 'Cancel'], ['cancel', undefined]],
])('a sheet with %j, after %j, answers %j', (settings, names, answer) => {
  const data = { title: 'Grades', options, multiple: true, initialSelection: [six], ...settings };
  const closed = vi.fn<(result: unknown) => void>();
  TestBed.inject(BottomSheetService)
    .open<FormSheetSelectData>(FormSheetSelectComponent, { data })
    .closed.subscribe(result => {
      const { selection } = result!.data as { selection?: unknown };
      closed([result!.type, selection]);
    });
  press(...names);
  expect(closed.mock.calls).toEqual([[answer]]);
});

test('a list inside a sheet reports its selection only on request', () => {
  const fixture = TestBed.createComponent(SelectElementComponent);
  const [done, clearSelection] = [new Subject<void>(), new Subject<void>()];
  const inputs = { options, done, clearSelection, selected: [6], selectedValueType: 'value' };
  // `options` is a required input, so it has to be set before the first tick renders the template.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  document.body.append(fixture.nativeElement as HTMLElement);
  const selectionChange = vi.fn<(picks: unknown) => void>();
  fixture.componentInstance.selectionChange.subscribe(selectionChange);
  TestBed.tick();

  done.next();
  press('Grade 7');
  done.next();
  press('Grade 7'); // a press on the pick drops it
  done.next();
  clearSelection.next();
  // The initial value 6 is reported as its full option. Grade 7 then replaces it, and a second
  // press leaves an empty array. Clearing reports null instead, without waiting for `done`.
  expect(selectionChange.mock.calls).toEqual([[[six]], [[seven]], [[]], [null]]);

  // While the options are loading.
  fixture.componentRef.setInput('options', []);
  // Without options the selection is empty too, but it must not be reported as one, so the count
  // stays at four.
  done.next();
  expect(selectionChange).toHaveBeenCalledTimes(4);
});
