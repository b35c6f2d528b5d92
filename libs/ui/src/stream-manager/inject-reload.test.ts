/*
 * Reports two changes while a real resource is loading, and expects one further load whose answer
 * is shown in the end. The loader puts its resolvers into `answers`, so the test decides when each
 * load finishes.
 */
import { resource } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { injectReload } from './inject-reload.ts';

it.each([
  { load: 'a first load', before: undefined, shown: undefined },
  { load: 'a refresh', before: () => 'at first', shown: 'at first' },
  {
    load: 'a new try after a failure',
    before: () => Promise.reject(new Error('offline')),
    shown: undefined,
  },
])('shows the state after two changes during $load', async ({ before, shown }) => {
  const answers: ((value: string) => void)[] = [];
  const loader = vi.fn(() => new Promise<string>(resolve => answers.push(resolve)));
  // Settles the very first load without an entry in `answers`, so `answers[0]` belongs to the load
  // during which the changes come.
  if (before) loader.mockImplementationOnce(async () => before());
  const { source, reload } = TestBed.runInInjectionContext(() => {
    const source = resource({ loader });
    return { source, reload: injectReload(source) };
  });
  // Reading `value()` of a failed resource throws, so `hasValue` has to be asked first.
  const valueOf = () => (source.hasValue() ? source.value() : undefined);
  // `reload` returns false while a load is running, so this repeats until the first one has
  // settled.
  if (before) await vi.waitFor(() => expect(source.reload()).toBe(true));
  await vi.waitFor(() => expect(answers).toHaveLength(1));

  reload();
  reload();
  // Nothing is shown as loaded before it has loaded.
  expect([valueOf(), source.isLoading()]).toEqual([shown, true]);
  // A refresh has been ended by now and ignores this answer. In the other cases it completes the
  // load, and only then does the second one start.
  answers[0]!('older');
  await vi.waitFor(() => expect(answers).toHaveLength(2));
  answers[1]!('newer');
  await vi.waitFor(() => expect(source.status()).toBe('resolved'));
  expect([valueOf(), answers.length]).toEqual(['newer', 2]);
});
