/*
 * Drives `injectDraft` through a signal form, down to a map that stands in for the device.
 * `openPage` signs a person in, creates a page with an injector of its own, and waits until the
 * stored draft is read. Typing sets `draft.value`, which hands the change to `DraftStore`. What
 * reaches the map has the person's prefix before the key, as in `slu~clara:post`. Timers are fake,
 * so a pending write happens only when a test advances the clock or triggers an early write, and
 * effects and promises need `settle` in between.
 */
import {
  EnvironmentInjector,
  createEnvironmentInjector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { form } from '@angular/forms/signals';
import { BehaviorSubject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Identity } from '#platform/identity/identity.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { CoreMessages } from '../core-messages.ts';
import { DraftStore } from './draft-store.ts';
import { injectDraft } from './inject-draft.ts';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

/**
 * The first tick runs the effects that start reads. Advancing the clock, even by 0, also lets
 * pending promises resolve, and the second tick passes their results on to the signals.
 */
async function settle(milliseconds = 0) {
  TestBed.tick();
  await vi.advanceTimersByTimeAsync(milliseconds);
  TestBed.tick();
}

async function openPage(delay?: number) {
  // The prefix must match the one `UserStorage` builds from the person hash, or the page would
  // start without a draft.
  const kept = new Map<string, unknown>([['slu~clara:post', { title: 'Fair', body: '' }]]);
  const store = {
    get: (key: string) => Promise.resolve(kept.get(key)),
    set: vi.fn((key: string, value: unknown) => Promise.resolve(void kept.set(key, value))),
    delete: (key: string) => Promise.resolve(void kept.delete(key)),
    keys: () => Promise.resolve([...kept.keys()]),
  };
  // A `BehaviorSubject` replays the current claims, so the storage knows the person as soon as it
  // subscribes.
  const claims$ = new BehaviorSubject<object | undefined>(undefined);
  const signIn = (personHash?: string) =>
    claims$.next(personHash ? { person: { personHash } } : undefined);
  signIn('clara');
  TestBed.configureTestingModule({
    providers: [
      { provide: Identity, useValue: { claims$ } },
      { provide: KeyValueStore, useValue: store },
    ],
  });
  // A child injector can be destroyed alone. This runs the cleanup in `injectDraft`, while the
  // draft store lives on to finish the write.
  const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  const key = signal('post');
  const empty = () => ({ title: '', body: '' });
  // The delay is left out rather than passed as undefined, so that the default is what gets
  // tested.
  const draft = runInInjectionContext(page, () =>
    injectDraft({ key, empty, ...(delay !== undefined && { delay }) }),
  );
  const { body } = form(draft.value, { injector: page });
  // Without this, typing would come before the stored draft is loaded and could replace it.
  await settle();
  const type = (text: string) => body().value.set(text);
  return { draft, key, kept, page, signIn, type, writes: store.set };
}
type Page = Awaited<ReturnType<typeof openPage>>;

// The changes come at 0, 600 and 1200 ms. Each restarts the default wait of a second, so there is
// a single write at 2200 ms, before the clock stops at 2400. Without a delay, each change is
// written.
it.each([
  [undefined, 1],
  [0, 3],
])('continues the stored draft, and with the delay %s writes %i times', async (delay, count) => {
  const { kept, type, writes } = await openPage(delay);
  for (const text of ['O', 'On', 'One']) {
    type(text);
    await settle(600);
  }
  await settle(600);
  expect(writes).toHaveBeenCalledTimes(count);
  expect(kept.get('slu~clara:post')).toMatchObject({ title: 'Fair', body: 'One' });
});

it.each<[string, (page: Page) => unknown]>([
  ['the page is left', ({ page }) => page.destroy()],
  ['the key changes', ({ key }) => key.set('poll')],
  ['the page is about to be reloaded', () => dispatchEvent(new Event('beforeunload'))],
  ['the tab is closed', () => dispatchEvent(new Event('pagehide'))],
  ['the person signs out', ({ signIn }) => signIn()],
])('stores a pending change when %s', async (_, leave) => {
  const page = await openPage();
  page.type('Friday');
  leave(page);
  // The clock does not move, so the write can't come from the delay that has run out.
  await settle();
  expect([...page.kept]).toMatchObject([['slu~clara:post', { body: 'Friday' }]]);
});

// Going from one person to another without signing out deletes the first one's drafts. The 5
// seconds would expose a write that was still scheduled.
it.each<[string, (page: Page) => unknown]>([
  ['it is cleared', ({ draft }) => draft.clear()],
  ['another person takes over', ({ signIn }) => signIn('theo')],
])('leaves nothing of a pending change when %s', async (_, end) => {
  const page = await openPage();
  page.type('Friday');
  end(page);
  await settle(5000);
  expect(page.kept.size).toBe(0);
  expect(page.draft.value()).toEqual({ title: '', body: '' });
});

it('says once that the device has no room for drafts', async () => {
  const { type, writes } = await openPage(0);
  const warn = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'warning');
  vi.spyOn(console, 'error').mockReturnValue();
  // Both writes fail, but only the first may show the warning.
  writes.mockRejectedValue(new Error('Quota exceeded'));
  for (const text of ['O', 'On']) {
    type(text);
    await settle();
  }
  expect(warn).toHaveBeenCalledExactlyOnceWith(CoreMessages.NO_ROOM_FOR_DRAFTS);
});

it('shows a draft only to its author', async () => {
  const { draft, signIn } = await openPage();
  const titles = [];
  for (const person of ['theo', 'clara']) {
    // Signing out first matters: a direct change of person would delete Clara's draft, and the
    // last title would be empty.
    signIn();
    TestBed.tick();
    signIn(person);
    await settle();
    titles.push(draft.isLoaded() && draft.value().title);
  }
  expect(titles).toEqual(['', 'Fair']);
});

it('keeps what is typed while the stored draft is still being read', async () => {
  const { kept } = await openPage();
  const store = TestBed.inject(DraftStore);
  kept.set('slu~clara:comment', 'old');
  // The read has started but not finished when the write comes, so its older result must not win.
  const reading = store.read('comment');
  store.write('comment', 'new');
  expect(await reading).toBe('new');
});

it('moves a draft to another key, but not over one that is there', async () => {
  const { kept } = await openPage();
  const store = TestBed.inject(DraftStore);
  const move = () => store.move('post', draft => ['poll', draft]);
  await move();
  expect([...kept]).toEqual([['slu~clara:poll', { title: 'Fair', body: '' }]]);
  // With the delay 0, the new draft is stored before the second move, which finds `poll` taken and
  // leaves both.
  store.write('post', 'new', 0);
  await move();
  expect([...kept.keys()]).toEqual(['slu~clara:poll', 'slu~clara:post']);
});

it('shows what another tab has stored, unless it has a change of its own', async () => {
  const { draft, kept, type } = await openPage();
  const [otherTab, thirdTab] = [new BroadcastChannel('drafts'), new BroadcastChannel('drafts')];
  const storeElsewhere = async (body: string) => {
    // A channel doesn't receive its own messages, and fake timers don't govern delivery. The third
    // channel shows when the message has gone out.
    const hasArrived = new Promise(resolve => (thirdTab.onmessage = resolve));
    kept.set('slu~clara:post', { title: 'Fair', body });
    otherTab.postMessage('post');
    await hasArrived;
    await settle();
  };
  await storeElsewhere('Friday');
  expect(draft.value().body).toBe('Friday');

  // This change is still pending when the message comes. It stays on the form and then overwrites
  // `Sunday` on the device.
  type('Saturday');
  await storeElsewhere('Sunday');
  expect(draft.value().body).toBe('Saturday');
  await settle(1000);
  expect(kept.get('slu~clara:post')).toMatchObject({ body: 'Saturday' });

  TestBed.inject(DraftStore).detach('post');
  await storeElsewhere('Monday');
  expect(draft.value().body).toBe('Saturday');
  for (const tab of [otherTab, thirdTab]) tab.close();
});

it('keeps a change that is stored while the draft is read again', async () => {
  const { draft, type } = await openPage();
  type('Friday');
  // The read begins before the flush, so it may return the draft without `Friday`.
  await Promise.all([draft.follow(), draft.flush()]);
  expect(draft.value().body).toBe('Friday');
});

it('keeps the draft when the device cannot be read again, and says so', async () => {
  const { draft, key } = await openPage();
  vi.spyOn(console, 'error').mockReturnValue();
  const get = vi.spyOn(TestBed.inject(KeyValueStore), 'get');
  get.mockRejectedValue(new Error('Out of order'));
  expect(await draft.follow()).toBe(false);
  expect(draft.value().title).toBe('Fair');

  // Where the browser forbids storage, no other tab can change the draft.
  key.set('poll');
  // The first read of `poll` fails as well, since the mock goes on rejecting.
  await settle();
  expect(await draft.follow()).toBe(true);
});
