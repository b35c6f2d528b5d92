/*
 * Exercises the user list select in a TestBed through what a user sees and clicks, with a stubbed
 * USER_LISTS in place of the backend. Each test calls render(), which creates the component with a
 * value and further inputs, and returns helpers that read the DOM, click in it and wait until
 * Angular is stable. Emitted values collect in changes, so a test can compare the whole sequence.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it, vi } from 'vitest';
import type { UserListMinimal } from '#generated/user_list';
import { USER_LISTS, type UserLists } from '../source/user-lists.ts';
import { UserListFilterComponent } from './user-list-filter-component.ts';

/**
 * List 12 is not among the user's own, and 14 is from another term. The category that opens by
 * default therefore shows 13 alone.
 */
const lists = [
  { id: 12, title: 'Orchestra trip', currentTerm: true, isHomeroom: false },
  { id: 13, title: 'Homeroom 7B', currentTerm: true, isHomeroom: true },
  { id: 14, title: 'Chess club', currentTerm: false, isHomeroom: false },
] as UserListMinimal[];

async function render(value: unknown, inputs: Record<string, unknown> = {}) {
  const fetchLists = vi.fn<UserLists>(({ onlyMyLists }) =>
    Promise.resolve(onlyMyLists ? lists.slice(1) : lists),
  );
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: USER_LISTS, useValue: fetchLists }],
  });
  const fixture = TestBed.createComponent(UserListFilterComponent);
  const set = async (inputs: Record<string, unknown>) => {
    // setInput() goes through Angular, so the input signals and what is computed from them update
    // as they would under a parent.
    for (const [name, input] of Object.entries(inputs)) fixture.componentRef.setInput(name, input);
    await fixture.whenStable();
  };
  await set({ placeholder: 'User list', value, ...inputs });
  const changes: unknown[] = [];
  // Subscribed after the first inputs are set, so changes holds only what the clicks emit.
  fixture.componentInstance.selectChanged.subscribe(value => changes.push(value));
  const element = fixture.nativeElement as HTMLElement;
  // Searches the whole document, because the options open in an overlay outside the component's
  // element.
  const rows = () => [...document.querySelectorAll<HTMLElement>('[role=option]')];
  return {
    changes,
    set,
    fetchLists,
    chosen: () => element.querySelector('[role=combobox]')!.textContent.trim(),
    rows: () => rows().map(row => row.textContent.trim()),
    press: async (name: string) => {
      const buttons = [...document.querySelectorAll<HTMLElement>('button')];
      buttons.find(button => button.textContent.trim() === name)!.click();
      await fixture.whenStable();
    },
    open: async () => {
      element.querySelector<HTMLElement>('[role=combobox]')!.click();
      await fixture.whenStable();
    },
  };
}

it("opens with the user's lists of this term, and its value contains the selected IDs", async () => {
  const { open, rows, press, changes } = await render(null);
  await open();
  expect(rows()).toEqual(['Homeroom 7B']);
  await press('Homeroom 7B');
  await press('My lists (current term)');
  await press('All lists');
  await press('Orchestra trip');
  expect(changes).toEqual([[13], [13, 12]]);
});

it.each([true, false])('opens again where the user chose a list (several: %s)', async multiple => {
  const { open, rows, press } = await render(null, { multiple });
  await open();
  await press('Homeroom 7B');
  // After a single choice there may be no backdrop left to click, hence the optional call.
  document.querySelector<HTMLElement>('.cdk-overlay-backdrop')?.click();
  await open();
  expect(rows()).toEqual(['Homeroom 7B']);
});

it('follows its value, even to a deleted list', async () => {
  const { set, chosen } = await render([12]);
  await set({ value: [99] });
  expect(chosen()).toBe('Deleted, inactive or private list');
  // Robotics brings its own label, while 14 is looked up in the loaded lists.
  await set({ value: [{ value: 5, label: 'Robotics' }, 14] });
  expect(chosen()).toBe('Robotics, Chess club');
});

it("keeps the selection while the lists can't be loaded", async () => {
  const { fetchLists, set, open, press, changes } = await render(null);
  await open();
  // The open category has its rows by now. Only the later loading of names for ID 12 fails.
  fetchLists.mockRejectedValue(new Error());
  await set({ value: [12] });
  await press('Homeroom 7B');
  expect(changes).toEqual([[12, 13]]);
});

it('keeps a selected option that is no user list', async () => {
  // ID 70 is in no user list. Without the remembered option, its name would turn into the text for
  // deleted lists.
  const items = [{ value: 70, label: 'Robotics' }];
  const options = [{ value: 'todaysFlexActivities', label: 'Today', openByDefault: true, items }];
  const { open, press, chosen } = await render(null, { options });
  await open();
  await press('Robotics');
  expect(chosen()).toBe('Robotics');
});
