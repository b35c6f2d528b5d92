/*
 * Operates the select as a user would, with clicks and keys, and checks the value, the reported
 * changes and the texts on the page. Most tests go through a host with a signal form; others
 * create the component directly to set inputs that the host doesn't bind. Buttons and options are
 * looked up in the whole document, so it doesn't matter where the list is rendered.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormField, form } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { afterEach, expect, test, vi } from 'vitest';
import { MediaService } from '../media/media-service.ts';
import { FormSelectComponent } from './form-select-component.ts';

/**
 * The number of pupils is no part of a label or value. It shows whether a whole option is reported
 * or only its value.
 */
const grades = [5, 6, 7, 8].map(value => ({ label: `Grade ${value}`, value, pupils: 20 + value }));

@Component({
  imports: [FormField, FormSelectComponent],
  template: `
    <sl-form-select
      placeholder="Grade"
      isClearable
      [options]="options()"
      [multiple]="multiple()"
      [returnMode]="returnMode()"
      [selectedItemsToShow]="2"
      [formField]="fields.grade"
      (selectionChanged)="selectionChanged($event)"
    />
  `,
})
class HostComponent {
  readonly options = signal(grades);
  readonly multiple = signal(false);
  readonly returnMode = signal<'value' | 'full'>('value');
  readonly model = signal<{ grade: number | number[] | null }>({ grade: null });
  readonly fields = form(this.model);
  readonly selectionChanged = vi.fn();
}

async function render(grade: number | number[] | null = null) {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const fixture = TestBed.createComponent(HostComponent);
  const host = fixture.componentInstance;
  // An array as the initial value switches the select to several options, so the mode and the type
  // of the value agree.
  host.multiple.set(Array.isArray(grade));
  host.model.set({ grade });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const press = async (name: string) => {
    const buttons = [...document.querySelectorAll<HTMLElement>('button')];
    // An aria-label takes precedence over the text, so buttons with only an icon are found, too. A
    // name without a button makes the test fail here.
    buttons.find(button => (button.ariaLabel ?? button.textContent.trim()) === name)!.click();
    await fixture.whenStable();
  };
  const open = async () => {
    element.querySelector<HTMLElement>('[role=combobox]')!.click();
    await fixture.whenStable();
  };
  return { fixture, host, element, press, open };
}

const listed = () =>
  [...document.querySelectorAll('[role=option]')].map(row => row.textContent.trim());

// Each test configures its own providers, which TestBed refuses once it is in use. The reset also
// destroys the fixture, so an open list can't leak into the next test.
afterEach(() => TestBed.resetTestingModule());

test('selecting an option sets the value, reports it once and closes the list', async () => {
  const { host, element, press, open } = await render();
  await open();
  expect(listed()).toEqual(['Grade 5', 'Grade 6', 'Grade 7', 'Grade 8']);
  // Opening the list isn't enough to touch the field; that comes with the choice that closes it.
  expect(host.fields.grade().touched()).toBe(false);

  await press('Grade 7');
  expect(listed()).toEqual([]);
  expect(host.model().grade).toBe(7);
  expect(host.fields.grade().touched()).toBe(true);
  // Comparing all calls also proves that there was only one.
  expect(host.selectionChanged.mock.calls).toEqual([[7]]);
  expect(element.querySelector('[role=combobox]')!.textContent.trim()).toBe('Grade 7');

  await press('Clear');
  expect(host.model().grade).toBeNull();
  expect(host.selectionChanged).toHaveBeenLastCalledWith(null);
});

test('in a grid, the arrow keys move in all four directions', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const fixture = TestBed.createComponent(FormSelectComponent<number>);
  fixture.componentRef.setInput('grid', true);
  fixture.componentRef.setInput('searchable', false);
  // The rows hold eight icons, so 20 of them fill two rows and leave four in the third.
  const icons = Array.from({ length: 20 }, (_, value) => ({ label: `Icon ${value}`, value }));
  fixture.componentRef.setInput('options', icons);
  await fixture.whenStable();
  (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=combobox]')!.click();
  await fixture.whenStable();
  const list = document.querySelector('[role=listbox]')!;
  const active = () => list.querySelector('.active')!.textContent.trim();
  // Left from the first icon stays there. Down adds 8, from 1 to 9 and 17; another step would lead
  // to 25, past the last icon at 19, so 17 stays active.
  for (const [key, name] of [
    ['ArrowLeft', 'Icon 0'],
    ['ArrowRight', 'Icon 1'],
    ['ArrowDown', 'Icon 9'],
    ['ArrowDown', 'Icon 17'],
    ['ArrowDown', 'Icon 17'],
    ['ArrowUp', 'Icon 9'],
  ] as const) {
    list.dispatchEvent(new KeyboardEvent('keydown', { key }));
    await fixture.whenStable();
    expect(active()).toBe(name);
  }
});

test('with several options, a press adds or removes one, and the chips follow the form', async () => {
  const { fixture, host, element, press, open } = await render([5, 6]);
  host.returnMode.set('full');
  await open();
  await press('Grade 8');
  await press('Grade 6');
  // The model holds plain values even when returnMode is "full", which affects only what
  // selectionChanged reports.
  expect(host.model().grade).toEqual([5, 8]);
  expect(host.selectionChanged).toHaveBeenLastCalledWith([grades[0], grades[3]]);

  // The order differs from that of the options, and the chips have to follow the value. Two of
  // three are shown, and the rest is counted as "1 more".
  host.model.set({ grade: [7, 6, 5] });
  await fixture.whenStable();
  const chips = [...element.querySelectorAll('.chip')].map(chip => chip.textContent.trim());
  expect(chips).toEqual(['Grade 7', 'Grade 6', '1 more']);
  // The two calls are those of the two presses. A value set by the form isn't reported back.
  expect(host.selectionChanged).toHaveBeenCalledTimes(2);

  await press('Remove Grade 7');
  expect(host.model().grade).toEqual([6, 5]);
});

test('a sheet shows the options that load while it is open, and keeps the value until then', async () => {
  // A plain function is enough here, because a signal is read by calling it, too.
  const isMobileView = () => true;
  const providers = [provideRouter([]), { provide: MediaService, useValue: { isMobileView } }];
  TestBed.configureTestingModule({ providers });
  const fixture = TestBed.createComponent(FormSelectComponent<number>);
  fixture.componentRef.setInput('enableMobileSheet', true);
  fixture.componentRef.setInput('loading', true);
  fixture.componentRef.setInput('value', 6);
  const open = async () => {
    await fixture.whenStable();
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=combobox]')!.click();
    await fixture.whenStable();
  };
  await open();
  expect(document.querySelector('sl-bottom-sheet [role=status]')!.textContent).toBe('Loading...');
  const buttons = [...document.querySelectorAll<HTMLElement>('sl-bottom-sheet button')];
  buttons.find(({ textContent }) => textContent.trim() === 'Done')!.click();
  // No option matches 6 before the list has loaded. Confirming the sheet in this state must not
  // drop the value.
  expect(fixture.componentInstance.value()).toBe(6);
  await open();

  // The options arrive in the open sheet, and the value that was kept now finds its row.
  fixture.componentRef.setInput('options', grades);
  fixture.componentRef.setInput('loading', false);
  await fixture.whenStable();
  expect(listed()).toEqual(['Grade 5', 'Grade 6', 'Grade 7', 'Grade 8']);
  expect(document.querySelector('[aria-selected=true]')!.textContent.trim()).toBe('Grade 6');
});

test('selected options keep their names while a search replaces the list', async () => {
  const { fixture, host, element } = await render(7);
  // Only Grade 5 remains in the list, so the name of the chosen Grade 7 has to come from the
  // earlier options.
  host.options.set(grades.slice(0, 1));
  await fixture.whenStable();
  expect(element.querySelector('[role=combobox]')!.textContent.trim()).toBe('Grade 7');
});

test('typed texts become options, also when the form sets them again', async () => {
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const fixture = TestBed.createComponent(FormSelectComponent<string[]>);
  // Text and value are the same, so the chips can be compared with the value directly.
  const addTag = (text: string) => ({ label: text, value: text });
  for (const [name, value] of Object.entries({
    multiple: true,
    addTag,
    value: ['karin@home.example'],
  }))
    fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  element.querySelector<HTMLElement>('[role=combobox]')!.click();
  await fixture.whenStable();

  const search = document.querySelector('input')!;
  // Semicolons and commas both separate entries. The second address is already chosen, so it isn't
  // added again, and the new ones follow it in the order in which they were typed.
  search.value = 'per@home.example; karin@home.example, anna@home.example';
  search.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  search.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await fixture.whenStable();
  expect(fixture.componentInstance.value()).toEqual([
    'karin@home.example',
    'per@home.example',
    'anna@home.example',
  ]);
  expect([...element.querySelectorAll('.chip')].map(chip => chip.textContent.trim())).toEqual(
    fixture.componentInstance.value(),
  );
});

// Different letters are taken together as the start of a label. No label starts with "tt", so the
// repeated letter steps through those with T: first Teacher, then Tutor.
test.each([
  ['Teacher', 'Teacher'],
  ['tt', 'Tutor'],
])('typing %s into a short list leads to %s', async (text, label) => {
  const { fixture, host, open } = await render();
  const labels = ['Owner', 'Teacher', 'Tutor', 'Assistant', 'Reader'];
  host.options.set(labels.map((label, value) => ({ label, value, pupils: 0 })));
  await open();
  const list = document.querySelector('[role=listbox]')!;
  // The keys follow each other without a pause, so they belong to one input. Enter then chooses
  // the active option, whose value is its index in the labels.
  for (const key of [...text.split(''), 'Enter'])
    list.dispatchEvent(new KeyboardEvent('keydown', { key }));
  await fixture.whenStable();
  expect(host.model().grade).toBe(labels.indexOf(label));
});

test('text typed before the list has the focus goes to its search, including spaces', async () => {
  const { fixture, host, element } = await render();
  // Twelve options are enough for the list to take typed text as a search, unlike the five in the
  // test above.
  host.options.set(
    Array.from({ length: 12 }, (_, value) => ({ label: `Room ${value}`, value, pupils: 0 })),
  );
  await fixture.whenStable();
  const field = element.querySelector('[role=combobox]')!;
  // The keys go to the closed field without waiting in between, so none may be lost while the list
  // opens, and the space must not act as a press.
  for (const key of 'room 11') field.dispatchEvent(new KeyboardEvent('keydown', { key }));
  await fixture.whenStable();
  // The search ignores case. "room 1" is also contained in Room 1 and Room 10, so a single result
  // shows that the last key arrived, too.
  expect(listed()).toEqual(['Room 11']);
});
