/*
 * Tests the store, the filters and the import against a local platform instead of a server. Each
 * test opens a fresh page as the same user without special permissions, then compares what the
 * store shows with what the platform has stored. Several tests control the timing: changes
 * overlap, an answer gets lost after saving, or a list is created before an older answer arrives.
 * For these, single service methods are replaced by spies.
 */
import { EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { userLists } from '#local-platform/user-lists/user-lists.ts';
import { peopleCollection } from '#local-platform/people/people-collection.ts';
import { userListsMember } from '#local-platform/user-lists/user-lists-member.ts';
import { userListService } from '#local-platform/user-lists/user-list-service.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { UserListImportService } from './import/user-list-import-service.ts';
import { UserListService } from '#app/shared/user-list-data/user-list-service.ts';
import { type UserListFilters, filterLists } from './user-list-filters.ts';
import { UserListStore } from './user-list-store.ts';

const clara = 'clara-whitlock';

/**
 * Sets up the platform, the injector and a store that has finished loading. Permissions are all
 * denied, so the user can edit only lists that they manage.
 */
async function openPage() {
  const services = [userListService, userListsMember, peopleCollection];
  const { school, transport } = testPlatform(services, { caller: clara });
  const error = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      UserListStore,
      UserListImportService,
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: AuthInfoService, useValue: { authPersonHash: () => clara } },
      { provide: PermissionsService, useValue: { hasPermission: () => false } },
      { provide: SystemAlertSnackBarService, useValue: { error } },
    ],
  });
  const store = TestBed.inject(UserListStore);
  await store.load();
  return {
    school,
    store,
    error,
    // Looks the list up anew on each call, because the store replaces a record when it changes. A
    // record kept from before would still show the old state.
    shown: (title: string) => store.lists().find(list => list.title === title)!,
    stored: (title: string) => userLists(school).find(list => list.title === title)!,
  };
}

const NO_FILTERS: UserListFilters = {
  title: '',
  showMine: false,
  listManagerHashes: [],
  termSourceIds: [],
  periodSourceIds: [],
};

// The filters are merged over empty ones, so each case names just what matters. The digits 70401
// aren't in the title found, so they must match the uuid. The text "che" is in both "Chess club"
// and "Orchestra trip", and the manager filter removes the first.
it.each<[Partial<UserListFilters>, string[]]>([
  [{ title: ' CHESS ' }, ['Chess club']],
  [{ title: 'Yearbook' }, []],
  [{ title: '70401' }, ['Art 6, period 1']],
  [
    { title: '7040', periodSourceIds: ['2'], termSourceIds: [] },
    ['Math 6, period 2', 'Science 6, period 2'],
  ],
  [{ title: '70401', termSourceIds: ['none'] }, []],
  [{ title: 'tr', showMine: true }, ['Orchestra trip']],
  [{ title: 'che', listManagerHashes: [clara] }, ['Orchestra trip']],
])('filters by %o', async (filters, titles) => {
  const { store } = await openPage();
  const found = filterLists(store.lists(), { ...NO_FILTERS, ...filters }, clara);
  expect(found.map(({ title }) => title)).toEqual(titles);
});

it('keeps all of several changes to a list at the same time', async () => {
  const { store, shown, stored } = await openPage();
  const { id } = shown('Orchestra trip');
  const changes = [{ location: 'Vienna' }, { isHomeroom: true }];
  // Both updates start before either is answered. Each sends only its own field, so neither may
  // overwrite the other.
  await Promise.all(changes.map(change => store.update(id, change)));
  expect(stored('Orchestra trip')).toMatchObject({ location: 'Vienna', isHomeroom: true });
});

it("switches a list without undoing a colleague's change, and the filters follow", async () => {
  const { store, shown, stored } = await openPage();
  const service = TestBed.inject(UserListService);
  const offered = async () =>
    (await service.fetchAllMinimal({ onlyMyLists: true })).map(({ title }) => title);
  expect(await offered()).toContain('Orchestra trip');

  // Changes the platform's record directly, as a colleague would. The store still holds the list
  // without this location, so saving its whole copy would undo the change.
  stored('Orchestra trip').location = 'Vienna';
  // Three quick presses without waiting in between: the last one, off, must win.
  await Promise.all([false, true, false].map(on => store.setActive(shown('Orchestra trip'), on)));
  expect(stored('Orchestra trip')).toMatchObject({ active: false, location: 'Vienna' });
  expect(shown('Orchestra trip').active).toBe(false);
  expect(await offered()).not.toContain('Orchestra trip');
});

it('reverts a switch if the change is refused', async () => {
  const { store, shown, error } = await openPage();
  // This user may not change Robotics, so the platform refuses. The switch must go back to on,
  // with an error that names the list.
  await store.setActive(shown('Robotics'), false);
  expect(shown('Robotics').active).toBe(true);
  expect(error).toHaveBeenCalledWith(expect.stringContaining('Failed to update Robotics'));
});

it('shows what is saved after a lost answer, and keeps a switch that is pressed meanwhile', async () => {
  const { store, shown } = await openPage();
  const service = TestBed.inject(UserListService);
  // The real methods are kept before the spies replace them, so that the replacements can still
  // call them.
  const [update, fetchAll] = [service.update.bind(service), service.fetchAll.bind(service)];
  // The change is saved, but the caller sees a timeout and can't tell whether it was.
  vi.spyOn(service, 'update').mockImplementationOnce(async (...change) => {
    await update(...change);
    throw new GrpcError(new ConnectError('', Code.DeadlineExceeded));
  });
  // Another switch is pressed after the answer was produced but before it is returned. That answer
  // still has Reading group switched on, so the store must load again rather than use it.
  vi.spyOn(service, 'fetchAll').mockImplementationOnce(async () => {
    const older = await fetchAll();
    await store.setActive(shown('Reading group'), false);
    return older;
  });
  await store.setActive(shown('Orchestra trip'), false);
  await TestBed.inject(StreamManager).restartAllStreams();
  // Off is right for both: the first change was saved in spite of the error, and the second must
  // survive the reload.
  expect([shown('Orchestra trip').active, shown('Reading group').active]).toEqual([false, false]);
});

it('fetches every page of lists', async () => {
  const { school, stored } = await openPage();
  // The copies get the IDs 100 to 1099 and are added at the end, so finding 1099 last shows that
  // the final page was fetched.
  const copies = Array.from({ length: 1000 }, (_, at) => ({ ...stored('Robotics'), id: 100 + at }));
  userLists(school).push(...copies);
  expect((await TestBed.inject(UserListService).fetchAll()).at(-1)?.id).toBe(1099);
});

const KOFI = 'kofi-mensah';

it("imports only into the user's own lists, and returns the unknown people", async () => {
  const { school, store, stored } = await openPage();
  // The stored ID has leading zeros, while the row below has 123. The import must match the two.
  school.people.set(KOFI, { ...school.people.get(KOFI)!, studentId: '00123' });
  const robotics = stored('Robotics').memberHashes;
  // The first row tests that case is ignored in titles. The third has an ID that is merely the
  // start of 20533 and must not match, so it is the one reported as failed, with index 2.
  const rows = [
    { listTitle: 'reading GROUP', studentId: '20533' },
    { listTitle: 'Robotics', email: 'Mei.Tanaka@mapleridge.example' },
    { listTitle: 'Nobody', studentId: '2053' },
    { listTitle: 'Reading group', studentId: '123' },
  ].map((row, index) => ({ ...row, source: { index, cells: [] } }));
  const importer = TestBed.inject(UserListImportService);

  // One list is created, although a Robotics list exists, because that one isn't the user's own.
  // No list is made for "Nobody", whose only person is unknown.
  expect(await importer.import(rows)).toMatchObject({ created: 1, failed: [{ recordIndex: 2 }] });
  expect(stored('Reading group').memberHashes).toEqual(
    expect.arrayContaining(['theo-lindqvist', KOFI]),
  );
  // Compares identity, so replacing the members of the other Robotics list would fail even with
  // equal contents.
  expect(stored('Robotics').memberHashes).toBe(robotics);
  expect(store.lists().at(-1)).toMatchObject({ title: 'Robotics', memberCount: 1 });
  // The second import finds the user's own Robotics list from the first, so it creates nothing.
  expect(await importer.import(rows)).toMatchObject({ created: 0 });
});

it('keeps a list that was created while the others were loading', async () => {
  await openPage();
  const service = TestBed.inject(UserListService);
  const older = await service.fetchAll();
  let answer!: (lists: typeof older) => void;
  // The promise stays open until answer is called, which lets the test create a list while the
  // store is loading. The executor runs at once, so answer is set by then.
  vi.spyOn(service, 'fetchAll').mockReturnValue(new Promise(resolve => (answer = resolve)));
  // The store from openPage has loaded already and wouldn't fetch again, so a second one is made
  // in a child injector.
  const store = createEnvironmentInjector([UserListStore], TestBed.inject(EnvironmentInjector)).get(
    UserListStore,
  );
  const loading = store.load();
  const { id } = await store.create({ title: 'Sign language' });
  answer(older);
  await loading;
  // The new list is missing from the older answer, yet it must be kept, once and after the others.
  expect(store.lists().map(list => list.id)).toEqual([...older.map(list => list.id), id]);
});
