/*
 * Checks that four form controls show what the form's model holds, and that writing to the model
 * differs from pressing a control. Each case writes a value, clears it and writes it again,
 * looking for one element that exists only while the value is set. Pressing that element must then
 * empty the value and mark the form as dirty.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormField, form } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { expect, test } from 'vitest';
import { FormMultiDateComponent } from '../date/form-multi-date-component.ts';
import { SlMultiPersonSearchComponent } from '../person-search/sl-multi-person-search-component.ts';
import { PeopleSearch } from '../source/people-search.ts';
import { FormToggleComponent } from '../toggle/form-toggle-component.ts';
import { FormTextInputComponent } from './form-text-input-component.ts';

const empty = { days: [] as string[], people: [] as string[], isOn: false, note: '' };

@Component({
  imports: [
    FormField,
    FormMultiDateComponent,
    FormTextInputComponent,
    FormToggleComponent,
    SlMultiPersonSearchComponent,
  ],
  template: `
    <sl-form-multi-date [formField]="fields.days" />
    <sl-multi-person-search [formField]="fields.people" />
    <sl-form-toggle [formField]="fields.isOn" />
    <sl-form-text-input isClearable [formField]="fields.note" />
  `,
})
class HostComponent {
  readonly model = signal(empty);
  readonly fields = form(this.model);
}

test.each([
  ['the chip of a day', 'sl-chip button', { days: ['2026-05-14'] }],
  ['the chip of a person', '.chip button', { people: ['k'] }],
  ['a switch', ':checked', { isOn: true }],
  ['the button that clears', '[aria-label=Clear]', { note: 'Late' }],
])('%s follows the form, which only a press marks as changed', async (_, selector, value) => {
  // No details are found for the person "k", so the chip has to appear from the key alone.
  const getPeopleDetails = () => Promise.resolve([]);
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: PeopleSearch, useValue: { getPeopleDetails } }],
  });
  const fixture = TestBed.createComponent(HostComponent);
  const { model, fields } = fixture.componentInstance;
  const write = async (change: object) => {
    // Starts from `empty` each time, so `write({})` clears what the previous call has set.
    model.set({ ...empty, ...change });
    await fixture.whenStable();
    return (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(selector);
  };

  expect(await write(value)).not.toBeNull();
  expect(await write({})).toBeNull();
  // Queried again, because the element from the first write has gone with the cleared value.
  const control = await write(value);
  // Three writes to the model have happened by now, and none may count as a change by the user.
  expect(fields().dirty()).toBe(false);
  control!.click();
  // The press undoes the value in each case: it removes the chip, turns the switch off or clears
  // the text.
  expect(model()).toMatchObject(empty);
  expect(fields().dirty()).toBe(true);
});
