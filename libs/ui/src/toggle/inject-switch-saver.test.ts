import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { injectSwitchSaver } from './inject-switch-saver.ts';

it.each([
  { presses: [false, true], failing: [], expected: true },
  { presses: [false, true], failing: [1], expected: false },
  { presses: [false, true], failing: [0, 1], expected: true },
  { presses: [false, true, false], failing: [0], expected: false },
])('shows what was saved after $presses, of which $failing fail', async given => {
  vi.spyOn(console, 'error').mockReturnValue();
  const saveSwitch = TestBed.runInInjectionContext(injectSwitchSaver);
  const row = { shown: true, saved: true };
  const changes = given.presses.map((active, index) => {
    const save = async () => {
      // The first answer is the slowest.
      await new Promise(resolve => setTimeout(resolve, index ? 0 : 20));
      if (given.failing.includes(index)) throw new Error('offline');
      row.saved = active;
    };
    const show = (isOn: boolean) => void (row.shown = isOn);
    return saveSwitch({ id: 1, active, show, save }, { failed: 'Failed' });
  });
  expect(row.shown).toBe(given.presses.at(-1));
  await Promise.all(changes);
  expect(row).toEqual({ shown: given.expected, saved: given.expected });
});

it('keeps the new state when an older list arrives before it is saved', async () => {
  const saveSwitch = TestBed.runInInjectionContext(injectSwitchSaver);
  let shown = false;
  const show = (isOn: boolean) => void (shown = isOn);
  const save = () => Promise.resolve().then(() => show(false));
  await saveSwitch({ id: 1, active: true, show, save }, { failed: 'Failed' });
  expect(shown).toBe(true);
});
