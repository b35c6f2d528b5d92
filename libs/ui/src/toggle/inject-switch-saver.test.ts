/*
 * Tests how switches in a table behave when saves are slow, fail or overlap with a reload of the
 * list. The first two tests give `injectSwitchSaver` plain callbacks, and the others run
 * `injectActiveSwitch` on a real resource with a simulated store. Each one compares what is shown
 * at the end with what was stored.
 */
import { resource } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { StreamManager } from '../stream-manager/stream-manager.ts';
import { injectActiveSwitch } from './inject-active-switch.ts';
import { injectSwitchSaver } from './inject-switch-saver.ts';

// With presses false and true on a switch that was on, a failure of only the second leaves false,
// the last saved state. If both fail, the switch returns to true, its state before the first
// press.
it.each([
  { presses: [false, true], failing: [], expected: true, retry: false },
  { presses: [false, true], failing: [1], expected: false, retry: true },
  { presses: [false, true], failing: [0, 1], expected: true, retry: true },
  { presses: [false, true, false], failing: [0], expected: false, retry: false },
])('shows what was saved after $presses, of which $failing fail', async given => {
  vi.spyOn(console, 'error').mockReturnValue();
  // A failed switch must not wait for the other lists of the application.
  TestBed.runInInjectionContext(() => resource({ loader: () => new Promise(() => undefined) }));
  const saveSwitch = TestBed.runInInjectionContext(injectSwitchSaver);
  const row = { shown: true, saved: true };
  const changes = given.presses.map((active, index) => {
    // Without the queue in the saver, the second save would finish first, and the slow first one
    // would then overwrite `row.saved` with the older state.
    const save = async () => {
      // The first answer is the slowest.
      await new Promise(resolve => setTimeout(resolve, index ? 0 : 20));
      if (given.failing.includes(index)) throw new Error('offline');
      row.saved = active;
    };
    const show = (isOn: boolean) => void (row.shown = isOn);
    return saveSwitch({ id: 1, active, show, save }, { failed: 'Failed' });
  });
  // No save has been awaited yet, so this proves that a press shows at once.
  expect(row.shown).toBe(given.presses.at(-1));
  await Promise.all(changes);
  expect(row).toEqual({ shown: given.expected, saved: given.expected });
  TestBed.tick();
  // "Try again" would undo a later press.
  const button = document.querySelector('sl-system-alert button');
  expect(button?.textContent.trim() === 'Try again').toBe(given.retry);
});

it('keeps the new state when an older list arrives before it is saved', async () => {
  const saveSwitch = TestBed.runInInjectionContext(injectSwitchSaver);
  let shown = false;
  const show = (isOn: boolean) => void (shown = isOn);
  // Stands for an outdated list that turns the switch off during the save. The saver has to show
  // the new state again afterwards.
  const save = () => Promise.resolve().then(() => show(false));
  await saveSwitch({ id: 1, active: true, show, save }, { failed: 'Failed' });
  expect(shown).toBe(true);
});

it.each([
  ['succeeds', [{ id: 1, active: false, note: 'after the save' }]],
  ['fails', [{ id: 1, active: true, note: 'after an earlier change' }]],
])('does not cancel the reload of a list for good when saving %s', async (outcome, expected) => {
  vi.spyOn(console, 'error').mockReturnValue();
  let stored = [{ id: 1, active: true, note: 'at first' }];
  const { list, switchActive } = TestBed.runInInjectionContext(() => {
    const list = resource({ loader: () => Promise.resolve(stored) });
    const get = () => Promise.resolve(stored[0]!);
    // A successful save reloads the list itself. After a failure, only the saver can restart the
    // reload that the press cancelled.
    const save = (record: (typeof stored)[0]) => {
      if (outcome === 'fails') return Promise.reject(new Error('offline'));
      stored = [{ ...record, note: 'after the save' }];
      return Promise.resolve(list.reload());
    };
    return { list, switchActive: injectActiveSwitch(list, { get, save }, 'Failed') };
  });
  await vi.waitFor(() => expect(list.value()).toEqual(stored));

  // Differs from the loaded list only in its note, so a reload that was cancelled and never
  // repeated would leave 'at first' behind.
  stored = [{ id: 1, active: true, note: 'after an earlier change' }];
  list.reload();
  await switchActive(stored[0]!, false);
  await vi.waitFor(() => expect(list.value()).toEqual(expected));
});

it.each([
  // In which order the second press, its save, and the reload follow each other
  ['before the reload', 0, 60],
  ['during the reload', 50, 10],
  ['during the reload, and longer', 50, 60],
])(
  'shows what is saved after a lost answer if another switch is pressed %s',
  async (_, press, duration) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const wait = (time: number) => new Promise(resolve => setTimeout(resolve, time));
    let stored = [1, 2].map(id => ({ id, active: true }));
    let delay = 0;
    const { list, switchActive } = TestBed.runInInjectionContext(() => {
      const loader = async () => {
        // Taken before the wait, so an answer lacks whatever is saved while it is under way, like
        // that of a real server.
        const answer = stored;
        await wait(delay);
        return answer;
      };
      const list = resource({ loader });
      const get = (id: number) => Promise.resolve(stored.find(one => one.id === id)!);
      const save = async (record: (typeof stored)[0]) => {
        if (record.id === 2) await wait(duration);
        stored = stored.map(one => (one.id === record.id ? record : one));
        // The record is already stored when this is thrown, so the switch reverts although its
        // change was saved. Only loading the list again can correct it.
        const lost = { name: 'GrpcError', code: 4 };
        if (record.id === 1) throw Object.assign(new Error('lost'), lost);
      };
      return { list, switchActive: injectActiveSwitch(list, { get, save }, 'Failed') };
    });
    await vi.waitFor(() => expect(list.value()).toEqual(stored));
    // The first load was immediate. From here a reload takes 100 ms, long enough for the second
    // press at 50 ms to fall into one that starts at about 20 ms.
    delay = 100;
    const [first, second] = stored;
    const lost = switchActive(first!, false);
    const changes = [lost, wait(press).then(() => switchActive(second!, false))];
    await wait(20);
    void TestBed.inject(StreamManager).restartAllStreams();
    await Promise.all(changes);
    // Leaves time for a reload that starts late, and for an outdated answer that would overwrite
    // the right one.
    await wait(300);
    expect(list.value()).toEqual([1, 2].map(id => ({ id, active: false })));
  },
);
