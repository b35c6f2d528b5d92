/*
 * Moves a simulated pointer over a small page and reads the hint after its delay. The listeners
 * are on the document, so the events have to bubble, and fake timers replace the waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { showHints } from './show-hints.ts';

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = `
    <button data-hint="Ends the pass"><b>End</b></button>
    <button data-hint="" aria-label="Edit"></button>
    <p></p>
  `;
});
afterEach(() => vi.useRealTimers());

const hint = () => document.querySelector('[role=tooltip]')?.textContent;

function pointAt(selector: string) {
  document.querySelector(selector)!.dispatchEvent(new Event('pointerover', { bubbles: true }));
}

test('the hint follows the pointer and disappears on a press', () => {
  showHints();
  pointAt('b');
  expect(hint()).toBeUndefined();
  vi.runAllTimers();
  expect(hint()).toBe('Ends the pass');

  // An empty `data-hint` falls back to the label.
  pointAt('[aria-label]');
  vi.runAllTimers();
  expect(hint()).toBe('Edit');

  pointAt('p');
  vi.runAllTimers();
  expect(hint()).toBeUndefined();

  pointAt('b');
  vi.runAllTimers();
  document.querySelector('button')!.click();
  // The pointer is still on the same anchor, so pointing again starts no new timer.
  pointAt('button');
  vi.runAllTimers();
  expect(hint()).toBeUndefined();
});
