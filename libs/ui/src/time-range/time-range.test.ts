import { Component, Injector, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { applyEach, form } from '@angular/forms/signals';
import { expect, it } from 'vitest';
import { endAfterStart } from './end-after-start.ts';
import { SlTimeRangeRowComponent } from './sl-time-range-row-component.ts';

const monday = new Date(2026, 2, 2, 18);
const tuesday = new Date(2026, 2, 3);

it.each([
  [{ startTime: '07:30', endTime: '08:20' }, true],
  [{ startTime: '08:20', endTime: '08:20:00' }, false],
  [{ startTime: '10:00', endTime: '09:59' }, false],
  [{ startTime: '10:00', endTime: '' }, true],
  [{ startDate: monday, startTime: '23:00', endDate: tuesday, endTime: '01:00' }, true],
  [{ startDate: tuesday, startTime: '08:00', endDate: monday, endTime: '09:00' }, false],
  [{ startDate: monday, startTime: '10:00', endDate: null, endTime: '09:00' }, true],
])('finds %j valid: %s', (period, isValid) => {
  const group = form(signal(period), path => endAfterStart(path), {
    injector: TestBed.inject(Injector),
  });
  expect(group().valid()).toBe(isValid);
});

@Component({
  imports: [SlTimeRangeRowComponent],
  template: `
    @for (period of periods; track period) {
      <sl-time-range-row [range]="period" />
    }
  `,
})
class PeriodsComponent {
  readonly periods = form(
    signal([{ name: 'Period 1', startTime: '07:30', endTime: '08:20' }]),
    path => applyEach(path, period => endAfterStart(period)),
  );
}

it('shows the error when the user leaves the field', async () => {
  const fixture = TestBed.createComponent(PeriodsComponent);
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  const end = element.querySelectorAll('input')[1];
  if (end) end.value = '07:00';
  end?.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect(fixture.componentInstance.periods().valid()).toBe(false);
  expect(element.querySelector('[role=alert]')).toBeNull();

  end?.dispatchEvent(new Event('blur'));
  await fixture.whenStable();
  expect([...element.querySelectorAll('[role=alert]')].map(line => line.textContent)).toEqual([
    'End time must be after the start time',
  ]);
});
