import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { Subject, firstValueFrom, of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { membershipListManager } from '#local-platform/membership-list/membership-list-manager.ts';
import { membershipLists } from '#local-platform/membership-list/membership-lists.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { NO_PEOPLE_FILTERS } from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { MembershipListService } from './membership-list-service.ts';
import { MembershipListTableComponent } from './components/membership-list-table-component.ts';
import { StickersService } from './stickers-service.ts';
import { ViewMembershipListMembersComponent } from './view-membership-list-members-component.ts';
import type { ListMembershipData } from './list-membership-selector.ts';
import { ListMembershipSelectorForm } from './list-membership-selector-form.ts';

const CHOSEN = [
  { personHash: 'clara-whitlock', displayName: 'Clara', role: 'TEACHER' },
  { personHash: 'mei-tanaka', displayName: 'Mei', role: 'STUDENT' },
];

/** Imitates the selector, in which the user adds the people in `CHOSEN` one after the other. */
async function open(_form: string, _page: string, { data }: { data: ListMembershipData }) {
  const { pages } = TestBed.runInInjectionContext(() =>
    ListMembershipSelectorForm({ data, title: '', collectionSearch: () => Promise.resolve([]) }),
  );
  for (const person of CHOSEN) await pages['add']!.submitFn!([person], {});
  return true;
}

const getPeopleDetails = (hashes: readonly string[]) =>
  Promise.resolve(
    CHOSEN.filter(({ personHash }) => hashes.includes(personHash)).map(person => ({
      ...person,
      email: `${person.displayName.toLowerCase()}@school.example`,
    })),
  );

function setUp() {
  const network = { isDown: false, delay: (): unknown => undefined };
  const affect: Interceptor = next => async request => {
    if (network.isDown) throw new ConnectError('', Code.Unavailable);
    const response = await next(request);
    await network.delay();
    return response;
  };
  const options = { caller: 'helen-marchetti', interceptors: [affect] };
  const { school, transport } = testPlatform([membershipListManager], options);
  const honorRoll = [...membershipLists(school).values()].find(
    ({ name }) => name === 'Honor roll',
  )!;
  const snackBar = { success: vi.fn(), error: vi.fn(), open: vi.fn() };
  const confirm = () => Promise.resolve(true);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: SystemAlertSnackBarService, useValue: snackBar },
      { provide: SystemAlertModalService, useValue: { confirm, preload: () => Promise.resolve() } },
      { provide: PeopleSelectorService, useValue: { open, eventWhen: () => of('') } },
      { provide: PeopleFacade, useValue: { getPeopleDetails } },
      { provide: MODAL_OVERLAY_DATA, useValue: { membershipListId: honorRoll.id } },
    ],
  });
  return { network, snackBar, service: TestBed.inject(MembershipListService) };
}

function render<C>(component: new () => C) {
  const fixture = TestBed.createComponent(component);
  const element = fixture.nativeElement as HTMLElement;
  const all = (selector: string) => [...element.querySelectorAll<HTMLInputElement>(selector)];
  return {
    all,
    component: fixture.componentInstance,
    text: () => element.textContent,
    press: (text: string) =>
      all('button')
        .find(({ textContent }) => textContent.includes(text))!
        .click(),
    set: async (inputs: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(inputs))
        fixture.componentRef.setInput(name, value);
      await fixture.whenStable();
    },
  };
}

it('shows lists in the order of their types, and creates those that are missing', async () => {
  setUp();
  const { all, set } = render(MembershipListTableComponent);
  await set({ types: ['TWO_PASS', 'TRACK', 'NO_PASS'], autoCreate: true });
  const names = all('tbody th').map(({ textContent }) => textContent.trim());
  expect(names).toEqual(['Two Pass List', 'Track List', 'No Pass List']);
});

it('creates the list of an item with its first members, and follows to another item', async () => {
  const { service } = setUp();
  const { component, press, set, text } = render(MembershipListTableComponent);
  const updated = vi.fn();
  component.listUpdated.subscribe(updated);
  const lists = (contextHash: string) => [{ type: 'CONTENT_MANAGER', contextHash }];
  await set({ lists: lists('concert'), excludedRoles: ['STUDENT'] });

  press('Add');
  await expect.poll(text).toContain('Manage (1)');
  const { id } = (await service.getMembershipListByContextHash('concert'))!;
  expect(updated).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id }));
  expect((await service.getMembershipList(id, true)).members).toEqual(['clara-whitlock']);

  await set({ lists: lists('ball') });
  expect(text()).not.toContain('Manage (');
});

it('creates an unsaved list once, however often it is switched or filled', async () => {
  const { service, snackBar } = setUp();
  const { all, press, set, text } = render(MembershipListTableComponent);
  await set({ lists: [{ type: 'TRACK' }, { type: 'NO_TRACK' }], canChangeStatus: true });
  for (const count of [1, 2]) {
    all('input')[1]!.click();
    await expect.poll(() => snackBar.success.mock.calls).toHaveLength(count);
    await set({});
  }
  press('Add');
  await expect.poll(text).toContain('Manage (2)');
  expect(await service.getMembershipListByType(['TRACK', 'NO_TRACK'])).toHaveLength(2);
});

it("switches a no-party group for one module, and keeps the group's members", async () => {
  const { service, snackBar } = setUp();
  const { all, set } = render(MembershipListTableComponent);
  await set({ types: ['NO_PARTY'], flag: 'HALL_PASS_ENABLED', canChangeStatus: true });
  all('input')[1]!.click();
  await expect.poll(() => snackBar.success.mock.calls).toEqual([['Status changed to inactive']]);
  expect((await service.getMembershipListByType(['NO_PARTY']))[1]).toMatchObject({
    active: true,
    flags: ['FLEX_TIME_ENABLED'],
    memberCount: 2,
  });
});

it('keeps a change that was saved while an older answer was on its way', async () => {
  const { network, snackBar } = setUp();
  const { all, set } = render(MembershipListTableComponent);
  const refreshList = new Subject<void>();
  await set({ types: ['NO_PASS'], canChangeStatus: true, refreshList });
  const older = new Subject<void>();
  network.delay = vi.fn(() => firstValueFrom(older));
  refreshList.next();
  await expect.poll(() => network.delay).toHaveBeenCalledOnce();
  network.delay = () => undefined;
  all('input')[0]!.click();
  await expect.poll(() => snackBar.success.mock.calls).toHaveLength(1);
  older.next();
  await set({});
  expect(all('input')[0]!.checked).toBe(false);
});

it('reports what failed, and shows the lists as they are stored', async () => {
  const { network, snackBar } = setUp();
  const { all, press, set, text } = render(MembershipListTableComponent);
  network.isDown = true;
  await set({ types: ['NO_PASS'], canChangeStatus: true, canRemoveAll: true });
  expect(text()).toContain('Error fetching lists data');
  expect(text()).not.toContain('No lists found');
  network.isDown = false;
  press('Try again');
  await expect.poll(text).toContain('Manage (2)');

  network.isDown = true;
  all('input')[0]!.click();
  press('Remove all');
  await expect.poll(() => snackBar.error.mock.calls).toHaveLength(2);
  await expect.poll(() => all('input')[0]!.checked).toBe(true);
  expect(text()).toContain('Manage (2)');
  expect(snackBar.success).not.toHaveBeenCalled();
});

it('reports a failed export', async () => {
  const { network, snackBar } = setUp();
  const { all, press, set } = render(ViewMembershipListMembersComponent);
  await set({});
  await expect.poll(() => all('li')).toHaveLength(32);
  network.isDown = true;
  press('Export list');
  await expect.poll(() => JSON.stringify(snackBar.open.mock.calls)).toContain('Failed to export');
});

it('copies a list with its members, who then wear both stickers', async () => {
  const { service } = setUp();
  const stickers = TestBed.inject(StickersService);
  const [first] = await stickers.getStickersList();
  const { id, ...copy } = await service.getMembershipList(first!.id, true);
  const created = await service.updateMembershipList(copy);
  const worn = await stickers.getStickersByPerson(copy.members[0]!);
  expect(worn.map(list => list.id)).toEqual(expect.arrayContaining([id, created.id]));
});

it('lists the main teacher among the others', async () => {
  const { service } = setUp();
  const { id } = await service.updateMembershipList({
    listType: 'FLEX_TIME_TEACHER_LIST',
    members: ['dele-adeyemi'],
  });
  const main = { teacherType: 'Main', disabled: true };
  const data: ListMembershipData = {
    listId: id,
    tempId: null,
    listType: 'FLEX_TIME_TEACHER_LIST',
    contextHash: null,
    name: 'Teachers',
    excludedRoles: [],
    metadata: { 'clara-whitlock': main },
  };
  const { pages } = TestBed.runInInjectionContext(() =>
    ListMembershipSelectorForm({ data, title: '', collectionSearch: () => Promise.resolve([]) }),
  );
  expect(await pages['remove']!.searchFn!('text', NO_PEOPLE_FILTERS)).toMatchObject([
    { personHash: 'dele-adeyemi', teacherType: 'Additional' },
    { personHash: 'clara-whitlock', email: 'clara@school.example', ...main },
  ]);
});
