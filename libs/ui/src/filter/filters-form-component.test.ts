/*
 * Tests the filters form from the outside, through its labels, buttons and chips, on wide screens
 * and on phones. The `render` function replaces the people search and the media service, and
 * collects each emitted state, so that a test can tell what was applied and that nothing was
 * emitted too early. Its helpers search the whole document, because overlays are attached outside
 * the component's element, and they wait for the form to settle after each action.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { MediaService } from '../media/media-service.ts';
import { PeopleSearch } from '../source/people-search.ts';
import type { FilterValues, FiltersFormData } from './filter-field.ts';
import { FiltersFormComponent } from './filters-form-component.ts';

/**
 * Values start at 1, because a chip is not shown for 0.
 */
const options = ['Student', 'Teacher'].map((label, value) => ({ label, value: value + 1 }));
const data = (title = 'Lab'): FiltersFormData => ({
  role: { type: 'single-select', label: 'Role', options },
  title: { type: 'text', label: 'Title', value: title },
  // Only teachers have rooms.
  room: ({ role }) => (role === 2 ? { type: 'text', label: 'Room' } : null),
});

async function render({ isPhone = false } = {}) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      {
        provide: PeopleSearch,
        useValue: {
          // Answers with the same person whatever is asked, so other hashes stay without a name.
          getPeopleDetails: () =>
            Promise.resolve([{ hash: 'k', firstName: 'Kofi', lastName: 'Mensah' }]),
        },
      },
      { provide: MediaService, useValue: { isMobileView: () => isPhone } },
    ],
  });
  const fixture = TestBed.createComponent(FiltersFormComponent);
  fixture.componentRef.setInput('data', data());
  fixture.componentRef.setInput('showChips', true);
  const states: FilterValues[] = [];
  fixture.componentInstance.state.subscribe(values => states.push(values));
  await fixture.whenStable();

  // Gives undefined if no label has this text, which is how tests see that a filter is hidden.
  const field = (name: string) =>
    [...document.querySelectorAll('label')].find(label => label.textContent === name)?.control;
  return {
    states,
    field,
    chips: () => [...document.querySelectorAll('sl-chip')].map(chip => chip.textContent.trim()),
    press: async (name: string | RegExp) => {
      const buttons = [...document.querySelectorAll<HTMLElement>('button')];
      // An `ariaLabel` takes precedence over the text. A string is used as a pattern too, so the
      // first button whose name contains it is pressed.
      buttons.find(button => (button.ariaLabel ?? button.textContent.trim()).match(name))!.click();
      await fixture.whenStable();
    },
    type: async (name: string, text: string) => {
      const input = field(name) as HTMLInputElement;
      input.value = text;
      input.dispatchEvent(new Event('input'));
      await fixture.whenStable();
    },
    choose: async (name: string, option: RegExp) => {
      field(name)!.click();
      await fixture.whenStable();
      const rows = [...document.querySelectorAll<HTMLElement>('[role=option]')];
      rows.find(row => row.textContent.match(option))!.click();
      await fixture.whenStable();
    },
    leave: async () => {
      // The last backdrop belongs to the overlay that was opened last.
      [...document.querySelectorAll<HTMLElement>('.cdk-overlay-backdrop')].at(-1)!.click();
      await fixture.whenStable();
    },
    replace: async (data: FiltersFormData) => {
      fixture.componentRef.setInput('data', data);
      await fixture.whenStable();
    },
  };
}

it('applies all changes at once, or discards them', async () => {
  const { press, type, choose, leave, field, states, chips } = await render();
  await press('Filters');
  // "Room" depends on the role being edited, not on the applied one: it appears as soon as
  // "Teacher" is chosen.
  expect(field('Room')).toBeUndefined();
  await choose('Role', /Teacher/);
  await type('Room', '12');
  expect(states).toEqual([]);
  await press('Apply filters');
  expect(states).toEqual([{ role: 2, title: 'Lab', room: '12' }]);
  expect(chips()).toEqual(['Role: Teacher', 'Title: Lab', 'Room: 12']);

  await press('Title: Lab');
  await type('Title', 'Gym');
  // A press on the backdrop discards "Gym", so the form opens with "Lab" again and emits nothing.
  await leave();
  await press(/^Filters/);
  expect((field('Title') as HTMLInputElement).value).toBe('Lab');
  expect(states).toHaveLength(1);
});

it('keeps edited and applied values when the page provides new filters', async () => {
  const { press, type, choose, replace, states } = await render();
  await press('Filters');
  await choose('Role', /Student/);
  await press('Apply filters');
  await press('Filters');
  await type('Title', 'Gym');
  // The new data brings "Hall" as the title, but the edit "Gym" and the applied role 1 must both
  // survive.
  await replace(data('Hall'));
  await press('Apply filters');
  // "Room" is hidden for students, and a hidden filter is emitted as null.
  expect(states[1]).toEqual({ role: 1, title: 'Gym', room: null });
  // New data alone must not emit a state.
  await replace(data());
  expect(states).toHaveLength(2);
});

it('resets every filter', async () => {
  const { press, states, chips } = await render();
  await press('Filters');
  await press('Reset filters');
  // A reset empties the filters instead of going back to the provided title "Lab".
  expect(states).toEqual([{ role: null, title: null, room: null }]);
  expect(chips()).toEqual([]);
});

it('opens one filter at a time on phones, and applies its selection on "Done"', async () => {
  const { press, states } = await render({ isPhone: true });
  await press('Filters');
  await press('Role');
  await press('Teacher');
  // "Back" drops the choice of "Teacher", while "Done" below keeps "Student". Both still wait for
  // "Apply filters".
  await press('Back');
  await press('Role');
  await press('Student');
  await press('Done');
  await press(/Role\s+Student/);
  await press('Teacher');
  await press('Back');
  await press('Apply filters');
  expect(states).toEqual([{ role: 1, title: 'Lab', room: null }]);

  await press('Role: Student');
  await press('Unselect');
  await press('Done');
  await press('Apply filters');
  expect(states[1]).toEqual({ role: null, title: 'Lab', room: null });
});

it('shows the names of people who are given by their hashes', async () => {
  const { press, replace, chips, states } = await render({ isPhone: true });
  // The search knows "k" but not "gone", which keeps a fallback name in the chip.
  await replace({ people: { type: 'people-search', label: 'People', value: ['k', 'gone'] } });
  expect(chips()).toEqual(['People: Kofi Mensah, Name not loaded']);
  await press('People:');
  // Pressing a selected person removes them.
  await press(/^Name not loaded/);
  await press('Done');
  await press('Apply filters');
  // Hashes came in, but a full record goes out. The length of the list is compared too, so "gone"
  // must have left it.
  expect(states).toMatchObject([{ people: [{ hash: 'k', firstName: 'Kofi' }] }]);
});
