/*
 * Tests both person searches against a fake `PeopleSearch`, with a fake clock instead of real
 * typing pauses. By default, a search finds Theo and Amara, whatever the text, and the details
 * contain only Theo. `type` and `press` act on the document and then call `wait`, which moves the
 * clock and renders, so the tests can check the page right after them.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderAroundEvents } from '../press/render-around-events.ts';
import { type FoundPerson, PeopleSearch } from '../source/people-search.ts';
import { FiltersFormPersonSearchComponent } from './filters-form-person-search-component.ts';
import { SlMultiPersonSearchComponent } from './sl-multi-person-search-component.ts';

const person = (hash: string, firstName: string): FoundPerson => ({
  hash,
  firstName,
  lastName: 'Lindqvist',
  role: 'STUDENT',
  displayName: firstName,
  badgeIconUrl: '',
});
const theo = person('t', 'Theo');
const amara = person('a', 'Amara');

const people = {
  searchPeople: vi.fn<PeopleSearch['searchPeople']>(),
  getPeopleDetails: vi.fn<PeopleSearch['getPeopleDetails']>(),
};

beforeEach(() => {
  // Comes before any component is created, so that the typing pauses run on the fake clock.
  vi.useFakeTimers();
  // The reset drops calls and answers left by the previous test, so the default answer has to be
  // set again.
  people.searchPeople.mockReset().mockResolvedValue([theo, amara]);
  people.getPeopleDetails.mockReset().mockResolvedValue([theo]);
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: PeopleSearch, useValue: people }],
  });
});
afterEach(() => vi.useRealTimers());

const textsOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map(element => element.textContent.trim());
const rows = () => textsOf('[role=option]');

/**
 * Even with a `time` of 0, 50 ms pass, in which promise callbacks run too. The rendering
 * afterwards shows their results.
 */
async function wait(fixture: ComponentFixture<unknown>, time = 0) {
  await vi.advanceTimersByTimeAsync(time + 50);
  fixture.detectChanges();
}

async function press(fixture: ComponentFixture<unknown>, name: string) {
  const buttons = [...document.querySelectorAll<HTMLElement>('button')];
  buttons.find(button => (button.ariaLabel ?? button.textContent.trim()) === name)!.click();
  await wait(fixture);
}

/**
 * Each text replaces the whole content of the field. The 50 ms after each are shorter than both
 * search waits, so several texts count as typing without a pause.
 */
async function type(fixture: ComponentFixture<unknown>, ...texts: string[]) {
  const input = document.querySelector('input')!;
  for (const text of texts) {
    input.value = text;
    input.dispatchEvent(new Event('input'));
    await wait(fixture);
  }
}

test('searches when typing pauses, and reports the selected people', async () => {
  const fixture = TestBed.createComponent(SlMultiPersonSearchComponent);
  const selectionChanged = vi.fn<(people: unknown) => void>();
  fixture.componentInstance.selectionChanged.subscribe(selectionChanged);
  // Only the hash is given, so the name on the chip has to come from `getPeopleDetails`.
  fixture.componentRef.setInput('value', ['t']);
  await wait(fixture);
  expect(textsOf('.chip')).toEqual(['Theo Lindqvist']);

  fixture.componentInstance.open();
  await wait(fixture);
  // These four texts take 200 ms, less than the wait of 800 ms. 'li' is also too short to be
  // searched for.
  await type(fixture, 'li', 'lin', 'li', 'lin');
  expect(people.searchPeople).not.toHaveBeenCalled();
  await wait(fixture, 800);
  expect(people.searchPeople.mock.calls).toEqual([['lin']]);
  expect(rows()).toEqual(['Amara Lindqvist']); // Theo is chosen already

  await press(fixture, 'Amara Lindqvist');
  await press(fixture, 'Remove Theo Lindqvist');
  // Each change reports the whole remaining selection, not just the person added or removed.
  expect(selectionChanged.mock.calls).toEqual([[[theo, amara]], [[amara]]]);
  expect(fixture.componentInstance.value()).toEqual(['a']);
  // The first pick stores Theo with his fetched name, so no later change has to load it again.
  expect(people.getPeopleDetails).toHaveBeenCalledOnce();
});

test('Enter chooses nobody who was found for an earlier text', async () => {
  TestBed.runInInjectionContext(renderAroundEvents);
  const fixture = TestBed.createComponent(SlMultiPersonSearchComponent);
  await wait(fixture);
  fixture.componentInstance.open();
  await wait(fixture);
  await type(fixture, 'lin');
  await wait(fixture, 800);
  const input = document.querySelector('input')!;
  const pressEnter = () =>
    input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  // No time passes between the new text and Enter, so there can't be a result for 'lindq' yet,
  // while the people found for 'lin' were on offer until now.
  input.value = 'lindq';
  input.dispatchEvent(new Event('input'));
  pressEnter(); // before the next rendering
  expect(fixture.componentInstance.value()).toEqual([]);

  // Now the results belong to the text in the field, and Enter takes the first of them.
  await wait(fixture, 800);
  pressEnter();
  expect(fixture.componentInstance.value()).toEqual(['t']);
});

test('keeps selected people while their names are loading', async () => {
  // A promise that never settles keeps the names loading for the whole test.
  people.getPeopleDetails.mockReturnValue(new Promise(() => undefined));
  const fixture = TestBed.createComponent(SlMultiPersonSearchComponent);
  fixture.componentRef.setInput('value', ['t']);
  await wait(fixture);
  fixture.componentInstance.open();
  await wait(fixture);
  await type(fixture, 'lin');
  await wait(fixture, 800);
  await press(fixture, 'Amara Lindqvist');
  // Theo's placeholder has his hash, so adding Amara doesn't drop him from the value.
  expect(fixture.componentInstance.value()).toEqual(['t', 'a']);
});

test('reports a failed search and offers to repeat it', async () => {
  const fixture = TestBed.createComponent(SlMultiPersonSearchComponent);
  await wait(fixture);
  fixture.componentInstance.open();
  await wait(fixture);
  // Fails one call only; the repeated search gets the default answer again.
  people.searchPeople.mockRejectedValueOnce(new Error('offline'));
  await type(fixture, 'lin');
  await wait(fixture, 800);
  expect(rows()).toEqual([]);
  // Reloads the settled text without another typing pause, so the short wait in `press` is enough.
  await press(fixture, 'Try again');
  expect(rows()).toEqual(['Theo Lindqvist', 'Amara Lindqvist']);
});

test('in a sheet, selected people stay on top and are reported on request', async () => {
  const fixture = TestBed.createComponent(FiltersFormPersonSearchComponent);
  const [done, clear] = [new Subject<void>(), new Subject<void>()];
  const selectionChange = vi.fn<(people: unknown) => void>();
  fixture.componentInstance.selectionChange.subscribe(selectionChange);
  fixture.componentRef.setInput('selected', [amara]);
  fixture.componentRef.setInput('done', done);
  fixture.componentRef.setInput('clearSelection', clear);
  await wait(fixture);
  // One letter is enough here, as this component has no minimum length.
  await type(fixture, 't');
  await wait(fixture, 300);
  // The search returns Theo first, but Amara is selected, so she moves to the top and isn't listed
  // twice.
  expect(rows()).toEqual(['Amara Lindqvist', 'Theo Lindqvist']);

  await press(fixture, 'Theo Lindqvist');
  done.next();
  // The options also have a label and a picture, so only their values are compared.
  expect(selectionChange.mock.lastCall).toMatchObject([[{ value: amara }, { value: theo }]]);
  clear.next();
  expect(selectionChange).toHaveBeenLastCalledWith(null);
});
