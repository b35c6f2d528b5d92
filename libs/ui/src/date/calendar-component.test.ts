/*
 * Tests how presses build up a range, first with `pickDate` alone, and then how the rendered
 * calendar handles days, its buttons and its views. The component tests go through `open`, which
 * starts on May 14, 2026 and collects the emitted dates.
 */
import { DateRange } from '@angular/material/datepicker';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { CalendarComponent } from './calendar-component.ts';
import { pickDate } from './pick-date.ts';

const day = (date: number) => new Date(2026, 4, date);

it.each([
  ['the other way round', [10, 5], [5, 10]],
  ['on one day', [5, 5], [5, 5]],
  ['anew after a full range', [5, 10, 12], [12, undefined]],
])('picks a range %s', (_how, presses, [start, end]) => {
  // Each press gets the range that the one before it returned. After 5 and 10 the range is full,
  // so 12 starts a new one, whose missing end reads as undefined.
  const range = presses
    .map(day)
    .reduce((range, day) => pickDate(day, range), new DateRange<Date>(null, null));
  expect([range.start?.getDate(), range.end?.getDate()]).toEqual([start, end]);
});

it('reports each press on a day, returns to the given day, and confirms', async () => {
  const { press, changes } = await open();
  press('May 20, 2026');
  press('May 20, 2026');
  press('Reset');
  // "Reset" emits nothing. It only moves the selection back to May 14, which "Done" then emits as
  // the third change.
  expect(changes).toEqual([day(20), day(20)]);
  press('Done');
  expect(changes[2]).toEqual(day(14));
});

it('moves by a month, and leads from years to months to days', async () => {
  const { press, element } = await open();
  press('MAY 2026');
  // The arrows move by one month in the year views too, so the heading reads "JUN 2026" at the
  // next press.
  press('Next month');
  expect(element.querySelector('mat-multi-year-view')).toBeTruthy();
  press('JUN 2026');
  press('Previous month');
  expect(element.querySelector('mat-year-view')).toBeTruthy();
  press('MAY 2026');
  expect(element.querySelector('mat-month-view')).toBeTruthy();
});

async function open() {
  const fixture = TestBed.createComponent(CalendarComponent);
  fixture.componentRef.setInput('value', day(14));
  fixture.componentRef.setInput('showControls', true);
  const changes: Date[] = [];
  fixture.componentInstance.dateChange.subscribe(date => changes.push(date));
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  const press = (name: string) => {
    // The label goes before the text, since a day's text is only its number.
    const button = [...element.querySelectorAll('button')].find(
      button => (button.ariaLabel ?? button.textContent.trim()) === name,
    );
    button!.click();
    fixture.detectChanges();
  };
  return { press, changes, element };
}
