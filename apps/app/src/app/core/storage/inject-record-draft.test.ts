/*
 * Checks how `injectRecordDraft` merges a draft with a saved record that changes meanwhile.
 * `device` provides one store for all pages opened on it, so closing a page and opening another
 * acts like a reload. The `load` function plays the backend: tests reassign `saved` to imitate a
 * colleague or an attempt that arrived, then call `refresh` to merge again. `refresh(true)` also
 * remembers the changes as sent, which matters when no answer comes back.
 */
import {
  EnvironmentInjector,
  createEnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { Identity } from '#platform/identity/identity.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { injectRecordDraft } from './inject-record-draft.ts';

const newPost = () => ({ title: '', pictures: [] as readonly string[] });

function device() {
  const kept = new Map<string, unknown>();
  const store = {
    get: (key: string) => Promise.resolve(kept.get(key)),
    set: (key: string, value: unknown) => Promise.resolve(void kept.set(key, value)),
    delete: (key: string) => Promise.resolve(void kept.delete(key)),
    keys: () => Promise.resolve([...kept.keys()]),
  };
  TestBed.configureTestingModule({
    providers: [
      {
        provide: Identity,
        useValue: { claims$: new BehaviorSubject({ person: { personHash: 'clara' } }) },
      },
      { provide: KeyValueStore, useValue: store },
    ],
  });
  async function open(load: () => Promise<ReturnType<typeof newPost>>) {
    const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    // The ID is not empty, so the record counts as saved and `load` is called.
    const draft = runInInjectionContext(page, () =>
      injectRecordDraft({ key: () => 'post', empty: newPost, id: () => 'post', load }),
    );
    // Each round ticks so that the effects and the resource can proceed. An error also ends the
    // wait, since `isLoaded` never becomes true when loading fails.
    await vi.waitFor(() => {
      TestBed.tick();
      expect(draft.isLoaded() || draft.saved.error()).toBeTruthy();
    });
    return { draft, close: () => page.destroy() };
  }
  return { kept, open };
}

it('stores only what differs from the saved record, and shows the rest as it is now', async () => {
  const { kept, open } = device();
  const first = await open(() => Promise.resolve({ title: 'Fair', pictures: ['a'] }));
  first.draft.value.set({ title: 'Fair', pictures: ['a', 'b'] });
  // Closing the page stores the pending change without waiting for the delay.
  first.close();
  const opened = { pictures: ['a'] };
  await vi.waitFor(() => expect([...kept.values()]).toEqual([{ pictures: ['a', 'b'], opened }]));

  // A colleague has saved another title and another picture meanwhile.
  let saved = { title: 'Science fair', pictures: ['a', 'c'] };
  const { draft } = await open(() => Promise.resolve(saved));
  // The draft went from `a` to `a, b`, so it only adds `b`. Merged into `a, c`, this gives `a, c,
  // b`, and the title, which is not in the draft, is the colleague's.
  expect(draft.value()).toEqual({ title: 'Science fair', pictures: ['a', 'c', 'b'] });
  saved = { ...saved, pictures: ['c', 'd'] };
  await draft.refresh();
  expect(draft.value().pictures).toEqual(['c', 'd', 'b']);
  draft.value.update(value => ({ ...value, pictures: ['c', 'd'] }));
  expect(draft.changes()).toEqual({});
});

it.each([
  ['has arrived', true, false],
  ['has arrived, over a reload', true, true],
  ['has not arrived', false, false],
])('saves what was changed back after an attempt that %s', async (_, hasArrived, reloads) => {
  const { open } = device();
  const opened: ReturnType<typeof newPost> = { title: 'Fair', pictures: ['a'] };
  let saved = opened;
  const load = vi.fn(() => Promise.resolve(saved));
  const { draft, close } = await open(load);
  draft.value.set({ title: 'Sale', pictures: ['a', 'b'] });
  await draft.refresh(true);
  if (hasArrived) saved = draft.value();
  // The failed load leaves the record on the page as it was, so the page can't tell whether the
  // attempt arrived.
  load.mockRejectedValueOnce(new Error('offline'));
  await expect(draft.refresh()).rejects.toThrow('offline');
  draft.value.set(opened);
  // The values equal the record on the page but differ from what was sent. They still count as
  // changes, because the backend may hold `Sale` by now.
  expect(draft.changes()).toEqual(opened);

  if (reloads) close();
  const later = reloads ? (await open(load)).draft : draft;
  // The record now has `a, b, c` if the attempt arrived, and `a, c` if not. Both must end as `a,
  // c`: `b` is taken back and the colleague's `c` stays.
  saved = { ...saved, pictures: [...saved.pictures, 'c'] };
  await later.refresh(true);
  expect(later.value()).toEqual({ title: 'Fair', pictures: ['a', 'c'] });
});

it('forgets an attempt that was refused', async () => {
  const { open } = device();
  const saved = { title: 'Fair', pictures: ['a'] };
  const { draft } = await open(() => Promise.resolve(saved));
  draft.value.set({ ...saved, title: 'Sale' });
  await draft.refresh(true);
  // Refreshing without sending drops what was remembered as sent, so changing the title back
  // leaves no difference.
  await draft.refresh();
  draft.value.set(saved);
  expect(draft.changes()).toEqual({});
});

it('leaves alone what a colleague has removed after the answer to an addition was lost', async () => {
  const { open } = device();
  let saved = { ...newPost(), pictures: ['a'] as readonly string[] };
  const { draft } = await open(() => Promise.resolve(saved));
  draft.value.set({ ...saved, pictures: ['a', 'b'] });
  await draft.refresh();
  saved = draft.value();
  // The record now contains `b`, so the addition is no longer a change. Otherwise the next refresh
  // would add `b` again after the colleague has removed it.
  await draft.refresh();
  saved = { ...saved, pictures: ['a'] };
  await draft.refresh();
  expect(draft.changes()).toEqual({});
});

it('leaves alone what another tab has saved after the answer to the first change was lost', async () => {
  const { open } = device();
  let saved = { ...newPost(), title: 'Fair' };
  const { draft } = await open(() => Promise.resolve(saved));
  draft.value.set({ ...saved, title: 'Sale' });
  await draft.refresh();
  TestBed.tick();
  saved = draft.value();
  // After this the draft holds no changes, so the next refresh takes over the title `Sale` instead
  // of keeping `Fair` as a change.
  await draft.clear();
  TestBed.tick();
  await draft.refresh();
  expect(draft.changes()).toEqual({});
});

it('removes nothing from a list for a draft that lacks the list as it was', async () => {
  const { kept, open } = device();
  // Without `opened`, the list before the changes is taken as empty. Both entries then count as
  // added, and the missing `a` does not count as removed.
  kept.set('slu~clara:post', { pictures: ['b', 'new'] });
  const { draft } = await open(() => Promise.resolve({ title: 'Fair', pictures: ['a', 'b'] }));
  expect(draft.value().pictures).toEqual(['a', 'b', 'new']);
});

it('has no form to offer when the saved record could not be loaded', async () => {
  const { open } = device();
  const { draft } = await open(() => Promise.reject(new Error('offline')));
  expect(draft.isLoaded()).toBe(false);
});
