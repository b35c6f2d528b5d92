/*
 * Tests the form toggle, the weekday selection and the pill checkbox through their DOM elements.
 * `render` creates each component with a mock in place of `TRACK_EVENT`, and returns a `set`
 * function that changes inputs and waits until the result is rendered.
 */
import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import type { Weekday } from '#domain/schedule/weekday.ts';
import { TRACK_EVENT } from '../press/track-event.ts';
import { FormToggleComponent } from './form-toggle-component.ts';
import { SlPillCheckboxComponent } from './sl-pill-checkbox-component.ts';
import { WeekdayToggleComponent } from './weekday-toggle-component.ts';

async function render<C>(component: Type<C>, inputs: Record<string, unknown>) {
  const trackEvent = vi.fn<(id: string) => void>();
  // Has to precede `createComponent`, after which the providers of the test module can no longer
  // change.
  TestBed.configureTestingModule({ providers: [{ provide: TRACK_EVENT, useValue: trackEvent }] });
  const fixture = TestBed.createComponent(component);
  const set = async (values: Record<string, unknown>) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    await fixture.whenStable();
  };
  await set(inputs);
  const element = fixture.nativeElement as HTMLElement;
  return { fixture, set, element, trackEvent, component: fixture.componentInstance };
}

test('a toggle reports changes by the user, but not by the form', async () => {
  const { set, element, trackEvent, component } = await render(FormToggleComponent, {
    id: 'sound',
  });
  const valueChange = vi.fn<(value: boolean) => void>();
  component.value.subscribe(valueChange);
  const input = element.querySelector('input')!;

  // Setting the input from outside must not emit, or a form would receive its own value back as a
  // change by the user.
  await set({ value: true });
  expect(input.checked).toBe(true);
  expect(valueChange).not.toHaveBeenCalled();

  input.click();
  expect(valueChange.mock.calls).toEqual([[false]]);
  expect(trackEvent.mock.calls).toEqual([['sound']]);
});

test('weekdays keep the order in which they were chosen', async () => {
  // Monday is given twice on purpose. The first press passes the days through a Set, so Friday,
  // Monday, Monday plus Sunday becomes Friday, Monday, Sunday.
  const { fixture, set, element, component } = await render(WeekdayToggleComponent, {
    initialValue: ['Friday', 'Monday', 'Monday'],
    invalidDays: ['Friday', 'Sunday'],
  });
  const valueChanged = vi.fn<(days: readonly Weekday[]) => void>();
  component.valueChanged.subscribe(valueChanged);
  const day = (name: Weekday) => element.querySelector<HTMLElement>(`[aria-label=${name}]`)!;
  expect(day('Friday').className).toContain('invalid');
  // Sunday is listed as invalid but isn't selected yet, and only selected days are marked.
  expect(day('Sunday').className).not.toContain('invalid');

  for (const name of ['Sunday', 'Friday'] as const) {
    day(name).click();
    await fixture.whenStable();
  }
  // The press on Tuesday must not add a third call.
  await set({ readonly: true });
  day('Tuesday').click();
  expect(valueChanged.mock.calls).toEqual([
    [['Friday', 'Monday', 'Sunday']],
    [['Monday', 'Sunday']],
  ]);
});

test('a pill answers click, Enter and Space, unless it is disabled', async () => {
  const { set, element, component } = await render(SlPillCheckboxComponent, {});
  // Three events flip the pill from false to true, false and true. If one of them were ignored, it
  // would end unchecked. When disabled, it must stay true, whereas three flips would make it
  // false.
  const press = () => {
    element.click();
    for (const key of ['Enter', ' ']) element.dispatchEvent(new KeyboardEvent('keydown', { key }));
    return component.checked();
  };
  expect(press()).toBe(true);
  await set({ disabled: true });
  expect(press()).toBe(true);
});
