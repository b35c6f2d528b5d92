import { Component, type WritableSignal, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, RouterOutlet, provideRouter } from '@angular/router';
import { Subject } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import type {
  AssignerItem,
  SelectionAssignerAction,
  SelectionAssignerTab,
} from './selection-assigner-action.ts';
import { ASSIGNER_ACTIONS, type SelectionAssignerActions } from './assigner-actions.ts';
import { SelectionAssignerOpener } from './selection-assigner-opener.ts';
import { SelectionAssignerService } from './selection-assigner-service.ts';
import { selectionAssignerRouting } from './selection-assigner-routing.ts';

type Tab = SelectionAssignerTab<{ note: string }>;

/** The value of the field on the open screen. */
let note: WritableSignal<string>;
const selectorClosed = new Subject<void>();
const loadStickers = vi.fn<() => Promise<AssignerItem[]>>();
const handOver = vi.fn<Tab['handOver']>();
const openSelector = vi.fn<PeopleSelectorService['open']>();

@Component({ template: '' })
class NoteScreen {
  constructor() {
    const assigner = inject(SelectionAssignerService);
    note = assigner.keepDraft('Well done');
    assigner.setPayload(() => (note() ? { note: note() } : undefined));
  }
}

@Component({ imports: [RouterOutlet], template: '<router-outlet name="modal" />' })
class Frame {}

const named = (...names: string[]) => names.map((name, id) => ({ id, name }));
const tab = (title: string) => ({
  selector: title.toLowerCase(),
  title,
  carouselTitle: `Select ${title}`,
  filterInfo: {
    filterPlaceholder: 'Period',
    filterEmptyHeading: `No ${title}`,
    filterEmptyMsg: '',
  },
  handOver,
});
const loadClubs = () =>
  Promise.resolve([
    { label: 'Morning', value: [] },
    { label: 'Noon', value: named('Chess') },
  ]);
const closed = { permissions: { atLeastOne: [Permission.SUPERADMIN] } };

const Reward: SelectionAssignerAction<{ note: string }> = () => ({
  formTitle: 'Assign a reward',
  formIcon: 'praise',
  formHeaderBg: 'green',
  submitError: 'No reward',
  screen: NoteScreen,
  tabs: [
    { ...tab('Stickers'), loadItems: loadStickers },
    { ...tab('Clubs'), form: 'Club' as PeopleSelectorHandle, loadPeriods: loadClubs },
    { ...tab('Trips'), accessRestrictions: closed, loadItems: loadStickers },
    { ...tab('Prizes'), form: 'Prize' as PeopleSelectorHandle, loadItems: loadStickers },
  ],
});
const load = () => Promise.resolve(Reward);
const actions: SelectionAssignerActions = {
  reward: { form: 'Reward', accessRestrictions: {}, load },
  secret: { form: 'Reward', accessRestrictions: closed, load },
  formless: { form: 'Prize', accessRestrictions: {}, load },
};

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  loadStickers.mockReset().mockResolvedValue(named('Star', 'Heart'));
  handOver
    .mockReset()
    .mockImplementation(({ id }, data) => ({ page: 'give', data: { id, ...data } }));
  openSelector.mockReset().mockResolvedValue(true);
  const hasForm = (name: string) => name !== 'Prize';
  const canAccess = (data: { accessRestrictions?: object }) => data.accessRestrictions !== closed;
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'class', children: [] },
        {
          path: 'selection-assigner',
          outlet: 'modal',
          children: selectionAssignerRouting(actions),
        },
      ]),
      { provide: ASSIGNER_ACTIONS, useValue: signal(actions) },
      { provide: NavigationAccessChecker, useValue: { canAccess } },
      {
        provide: PeopleSelectorService,
        useValue: { hasForm, open: openSelector, eventWhen: () => selectorClosed },
      },
    ],
  });
  TestBed.createComponent(Frame);
  await TestBed.inject(Router).navigateByUrl('/class?room=7');
});

const open = (path = 'reward', params = {}) =>
  TestBed.inject(SelectionAssignerOpener).open(path, params);
const textsOf = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
const expectShown = (selector: string, texts: string[]) =>
  vi.waitFor(() => expect(textsOf(selector)).toEqual(texts));
const expectText = (text: string) =>
  vi.waitFor(() => expect(document.body.textContent).toContain(text));

async function press(text: string): Promise<void> {
  await vi.waitFor(() => {
    const controls = [...document.querySelectorAll<HTMLElement>('button:enabled, label')];
    controls.find(({ textContent }) => textContent.trim() === text)!.click();
  });
  TestBed.tick();
}

it('passes the choice to the people selector once the details are valid', async () => {
  await open();
  await press('Heart');
  note.set('');
  await expectShown('footer button:disabled', ['Choose people']);

  note.set('Well done');
  await press('Choose people');
  await vi.waitFor(() =>
    expect(openSelector).toHaveBeenCalledExactlyOnceWith('Reward', 'give', {
      data: { id: 1, note: 'Well done' },
      navigationBehaviors: { originUrl: '/class?room=7' },
    }),
  );
});

it('offers only permitted tabs that have a form, and passes on no item of another tab', async () => {
  await open('reward', { tab: 'trips', originUrl: '/class' });
  await press('Star');
  await expectShown('sl-toggle-group label', ['Stickers', 'Clubs']);

  await press('Clubs');
  await expectShown('sl-sa-tile', ['Chess']);
  await expectShown('footer button:disabled', ['Choose people']);
  await press('Chess');
  await press('Choose people');
  await vi.waitFor(() => expect(openSelector.mock.lastCall?.[0]).toBe('Club'));
  expect(openSelector.mock.lastCall?.[2].navigationBehaviors).toEqual({ originUrl: '/class' });
});

it('restores everything when the user returns from the selector, and starts over once that has closed', async () => {
  const leave = async () => {
    await TestBed.inject(Router).navigateByUrl('/class?room=7');
    await expectShown('sl-selection-assigner', []);
  };
  await open();
  await press('Clubs');
  await press('Chess');
  note.set('Bring a board');
  await press('Choose people');
  await leave();

  await open();
  selectorClosed.next();
  await expectShown('[aria-pressed=true]', ['Chess']);
  expect(note()).toBe('Bring a board');

  await press('Choose people');
  await leave();
  selectorClosed.next();
  await open();
  await expectShown('[aria-pressed=false]', ['Star', 'Heart']);
  expect(note()).toBe('Well done');
});

it('shows no late answer for another tab, and keeps items until they are changed', async () => {
  let answer!: (items: AssignerItem[]) => void;
  loadStickers.mockReturnValueOnce(new Promise(resolve => (answer = resolve)));
  await open();
  await press('Clubs');
  await expectShown('sl-sa-tile', ['Chess']);
  answer(named('Moon'));
  await press('Chess');
  await press('Back');
  await expectShown('sl-selection-assigner', []);
  expect(TestBed.inject(Router).url).toBe('/class?room=7');

  await open();
  await expectShown('sl-sa-tile', ['Moon']);
  await press('Clubs');
  TestBed.inject(CacheService).clearCacheByNamespace(CacheKey.SELECTION_ASSIGNER_CAROUSEL);
  await press('Stickers');
  await expectShown('sl-sa-tile', ['Star', 'Heart']);
});

it('distinguishes a failed list from an empty one', async () => {
  loadStickers.mockRejectedValueOnce(new Error('offline')).mockResolvedValueOnce([]);
  await open();
  await expectText('The choices could not be loaded');
  expect(document.body.textContent).not.toContain('No Stickers');
  await press('Try again');
  await expectText('No Stickers');
});

it('keeps the choice if the selector cannot be opened, and does not open it after the user has left', async () => {
  handOver.mockRejectedValueOnce(new Error('offline'));
  await open();
  await press('Star');
  await press('Choose people');
  await expectText('No reward');
  await expectShown('[aria-pressed=true]', ['Star']);

  let finish = (): void => undefined;
  handOver.mockReturnValueOnce(new Promise(resolve => (finish = () => resolve({ page: 'give' }))));
  await press('Choose people');
  await press('Back');
  await expectShown('sl-selection-assigner', []);
  finish();
  await new Promise(resolve => setTimeout(resolve));
  expect(handOver).toHaveBeenCalledTimes(2);
  expect(openSelector).not.toHaveBeenCalled();
});

it.each(['secret', 'formless', 'unknown'])('does not offer or open the action "%s"', async path => {
  expect(TestBed.inject(SelectionAssignerOpener).canOpen(path)).toBe(false);
  await open(path, { tab: 'stickers' });
  expect(TestBed.inject(Router).url).toBe('/class?room=7');
  await expectText('This cannot be assigned here');
});
