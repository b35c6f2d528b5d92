/*
 * Drives the three date fields through the page as a person would, by pressing, typing and Escape,
 * and checks the values that they emit. `show` renders a field and returns the helpers, which wait
 * after each action until the field has settled. The calendar opens outside the field's element,
 * so buttons are looked up in the whole document, while texts are checked in the field alone.
 */
import type { ModelSignal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { FormDateComponent } from './form-date-component.ts';
import { FormDateRangeComponent } from './form-date-range-component.ts';
import { FormMultiDateComponent } from './form-multi-date-component.ts';

/**
 * Months count from 0, so 4 is May.
 */
const may = (day: number, ...time: number[]) => new Date(2026, 4, day, ...time);

/** Shows a field with `value` and returns helpers for using it like a person. */
async function show<T>(
  field: Type<{ value: ModelSignal<T> }>,
  value: NoInfer<T>,
  inputs: Record<string, unknown> = {},
) {
  const fixture = TestBed.createComponent(field);
  for (const [name, input] of Object.entries({ value, ...inputs })) {
    fixture.componentRef.setInput(name, input);
  }
  const changes: T[] = [];
  // Subscribed after the first value was set, so `changes` holds only what the field itself emits.
  fixture.componentInstance.value.subscribe(value => changes.push(value));
  const settle = async () => {
    await fixture.whenStable();
    // A choice passes through the closing of the calendar and a promise before it reaches the
    // field. The timer lets these finish, and the second wait covers the rendering that follows.
    await new Promise(done => setTimeout(done));
    await fixture.whenStable();
  };
  await settle();

  // Takes the last match, because an open calendar follows the page's own fields in the document.
  const find = (name: string) =>
    [...document.querySelectorAll<HTMLElement>('button, input')].findLast(element =>
      [element.ariaLabel, element.textContent.trim(), element.dataset['test']].includes(name),
    )!;
  return {
    changes,
    element: fixture.nativeElement as HTMLElement,
    // Settles after each name, because a later button may exist only once an earlier press has
    // opened the calendar.
    press: async (...names: string[]) => {
      for (const name of names) {
        find(name).click();
        await settle();
      }
    },
    type: async (name: string, text: string) => {
      const input = find(name) as HTMLInputElement;
      input.value = text;
      input.dispatchEvent(new Event('input'));
      input.dispatchEvent(new Event('blur'));
      await settle();
    },
    escape: async () => {
      // Angular's CDK recognizes keys by `keyCode`, which stays 0 in a synthetic event unless it
      // is given.
      const options = { key: 'Escape', keyCode: 27, bubbles: true };
      document.body.dispatchEvent(new KeyboardEvent('keydown', options));
      await settle();
    },
  };
}

describe('A date', () => {
  const id = 'field';

  it.each([
    ['midnight', {}, may(5)],
    ['the end of the day', { makeEndOfDay: true }, may(5, 23, 59, 59, 999)],
    ['the time that the field holds', { showTime: true }, may(5, 8, 30)],
    ['that time to its end', { showTime: true, makeEndOfDay: true }, may(5, 8, 30, 59, 999)],
  ])('gives a picked day %s', async (_time, inputs, after) => {
    // The field holds 8:30 on May 14. With `showTime` this time moves to May 5, and `makeEndOfDay`
    // then fills up only its last minute, to 8:30:59.999. Without `showTime` the time is dropped.
    const { press, changes } = await show(FormDateComponent, may(14, 8, 30), { id, ...inputs });
    await press('field', 'May 5, 2026');
    expect(changes).toEqual([after]);
  });

  it('keeps a time that was typed before the day, and defaults to noon', async () => {
    // Equal limits let the empty field's calendar open in May 2026, whatever today is. They limit
    // the day and not the time, as 9:15 is accepted although both are midnight.
    const inputs = { id, showTime: true, isClearable: true, minDate: may(14), maxDate: may(14) };
    const { press, type, changes } = await show(FormDateComponent, null, inputs);
    await type('form-date-time-picker', '09:15');
    // A time without a day is no value yet, so the field remembers it but emits nothing.
    expect(changes).toEqual([]);
    await press('field', 'May 14, 2026');
    await type('form-date-time-picker', '');
    await press('Clear');
    expect(changes).toEqual([may(14, 9, 15), may(14, 12), null]);
  });
});

describe('A date range', () => {
  const before = { start: may(14), end: may(20) };

  it('changes once, on "Done", and includes the whole last day', async () => {
    const { press, changes } = await show(FormDateRangeComponent, before);
    // The later day is pressed first, and the ends are put in order.
    await press('Date range', 'May 10, 2026', 'May 5, 2026');
    expect(changes).toEqual([]);
    await press('Done');
    expect(changes).toEqual([{ start: may(5), end: may(10, 23, 59, 59, 999) }]);
  });

  it('can be empty at first', async () => {
    const { press, changes, element } = await show(FormDateRangeComponent, null);
    expect(element.textContent).toMatch(/Start date\s+–\s+End date/);
    await press('Date range', 'This month', 'Done');
    // Only the count is checked, since the dates of "This month" depend on the day of the run.
    expect(changes).toHaveLength(1);
  });

  it('discards an unconfirmed range', async () => {
    const { press, escape, changes, element } = await show(FormDateRangeComponent, before);
    await press('Date range', 'This month', 'Reset', 'Date range', 'Yesterday');
    // While the calendar is open, the field previews the range that was picked last. Escape brings
    // the stored one back without a change.
    expect(element.textContent).not.toContain('May 14, 2026');
    await escape();
    expect(element.textContent).toContain('May 14, 2026');
    expect(changes).toEqual([]);
  });
});

it('stores each day once, in the order of adding, and shows the days sorted', async () => {
  // Fakes only `Date`, so that the calendar opens in May 2026. The timers stay real, because
  // `settle` waits for one and would hang otherwise.
  vi.useFakeTimers({ toFake: ['Date'], now: may(1) });
  const { press, changes, element } = await show(FormMultiDateComponent, ['2026-05-12']);
  await press('Add date', 'May 3, 2026', 'Add date', 'May 12, 2026');
  // May 12 is stored already, so adding it again emits nothing. May 3 comes last in the value but
  // first in the field.
  expect(changes).toEqual([['2026-05-12', '2026-05-03']]);
  expect(element.textContent).toMatch(/May 3, 2026.*May 12, 2026/s);
  await press('Remove May 12, 2026');
  expect(changes[1]).toEqual(['2026-05-03']);
  vi.useRealTimers();
});
