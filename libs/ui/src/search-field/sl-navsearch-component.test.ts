/*
 * Types into the real input element and records what onSearch emits, with fake timers in place of
 * the pause of 600 ms.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SlNavsearchComponent } from './sl-navsearch-component.ts';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

function createField() {
  const fixture = TestBed.createComponent(SlNavsearchComponent);
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const searches: string[] = [];
  fixture.componentInstance.onSearch.subscribe(text => searches.push(text));
  const type = (text: string) => {
    input.value = text;
    input.dispatchEvent(new Event('input'));
  };
  const pressEnter = () => input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  return { fixture, input, searches, type, pressEnter };
}

test('searches once, after a pause or with Enter', () => {
  const { searches, type, pressEnter } = createField();
  type('ab');
  vi.advanceTimersByTime(599);
  // This starts the pause anew. At 1198 ms in total, only 599 have passed since the last change,
  // so nothing is emitted yet.
  type('abc');
  vi.advanceTimersByTime(599);
  expect(searches).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(searches).toEqual(['abc']);

  type('abcd');
  // Enter also cancels the pending timer, or the same text would be searched again.
  pressEnter();
  vi.advanceTimersByTime(1000);
  expect(searches).toEqual(['abc', 'abcd']);

  // An emptied field reports at once, without a pause.
  type('');
  expect(searches).toEqual(['abc', 'abcd', '']);
});

test('is cleared when its form is reset', () => {
  const { fixture, input, searches, type } = createField();
  type('abc');
  fixture.detectChanges();
  // The form sets the value without an input event, so the timer still runs out, but its text no
  // longer matches the value.
  fixture.componentInstance.value.set('');
  fixture.detectChanges();
  vi.advanceTimersByTime(1000);
  expect(input.value).toBe('');
  expect(searches).toEqual([]);
});
