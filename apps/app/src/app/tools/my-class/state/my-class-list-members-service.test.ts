/*
 * Runs MyClassListMembersService against the local platform's school, with an interceptor that can
 * cut the connection or replace error codes. The tests change the school's data between calls and
 * check which students the service then returns. Much depends on its caches: what a failed refresh
 * keeps, what a refused one clears, and that the activities of a period are cached apart from the
 * chosen ones.
 */
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { flexStore } from '#local-platform/flex-time/flex-store.ts';
import { registrationCalls } from '#local-platform/flex-time/registration-calls.ts';
import { membershipListManager } from '#local-platform/membership-list/membership-list-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { userLists } from '#local-platform/user-lists/user-lists.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { MyClassListMembersService } from './my-class-list-members-service.ts';
import type { MyClassList } from './my-class-types.ts';

/**
 * If a refusal code is given, it replaces the code of every failed request. Otherwise the
 * platform's own error passes through.
 */
function setUp(refusal?: Code) {
  const network = { isDown: false };
  const affect: Interceptor = next => request => {
    // Checked on every request, so a test can cut and restore the connection after the setup.
    if (network.isDown) throw new ConnectError('', Code.Unavailable);
    return next(request).catch((error: unknown) => {
      throw refusal ? new ConnectError('', refusal) : error;
    });
  };
  const { school, transport } = testPlatform([membershipListManager, registrationCalls], {
    interceptors: [affect],
  });
  TestBed.configureTestingModule({
    providers: [MyClassListMembersService, { provide: GRPC_TRANSPORT, useValue: transport }],
  });
  const chosen = (id: number): MyClassList => ({
    value: id,
    label: 'Choir',
    data: null,
    category: { value: 'all' },
  });
  const service = TestBed.inject(MyClassListMembersService);
  return {
    network,
    school,
    service,
    // Reads the signal anew on each call, so it tells about the latest load.
    gone: () => service.goneLists().map(({ value }) => value),
    lists: userLists(school),
    refresh: (id: number) => service.refresh([chosen(id)]),
    // Goes through the cache, unlike refresh.
    countIn: async (...ids: number[]) =>
      (await service.fetchMembersForLists(ids.map(chosen))).length,
  };
}

it.each([
  ['its own codes', undefined],
  ['InvalidArgument', Code.InvalidArgument],
  ['FailedPrecondition', Code.FailedPrecondition],
])('counts deleted and private lists as empty if they are refused with %s', async (_, refusal) => {
  const { network, lists, gone, countIn } = setUp(refusal);
  const [trip, yearbook] = ['Orchestra trip', 'Yearbook'].map(name =>
    lists.find(({ title }) => title === name)!,
  );
  const DELETED = 999_999;
  expect(yearbook).toMatchObject({ public: false });
  // The other two lists add nobody, and they do not make the whole call fail.
  expect(await countIn(trip!.id, yearbook!.id, DELETED)).toBe(trip!.memberHashes.length);
  // The sort is stable and none of these is an activity, so the order of the request remains.
  expect(gone()).toEqual([yearbook!.id, DELETED]);

  // Unavailable is not among the codes that stand for a gone list, so the error must reach the
  // caller.
  network.isDown = true;
  // Students would be missing without a word.
  await expect(countIn(yearbook!.id)).rejects.toThrow();
});

it('refreshes a list that is private by now, but keeps its students without a connection', async () => {
  const { network, lists, gone, refresh, countIn } = setUp();
  const yearbook = lists.find(({ title }) => title === 'Yearbook')!;
  // Made public first, so that its students get into the cache.
  yearbook.public = true;
  const count = await countIn(yearbook.id);
  // Without this, the comparison below could pass with zero on both sides.
  expect(count).toBeGreaterThan(0);
  network.isDown = true;
  await expect(refresh(yearbook.id)).rejects.toThrow();
  // There is still no connection, so this count can come only from the cache, which the failed
  // refresh has left alone.
  expect(await countIn(yearbook.id)).toBe(count);

  network.isDown = false;
  yearbook.public = false;
  // Now the refusal is swallowed and the cache entry is cleared. The next count therefore asks
  // again, is refused too, and reports the list as gone.
  await refresh(yearbook.id);
  expect(await countIn(yearbook.id)).toBe(0);
  expect(gone()).toEqual([yearbook.id]);
});

it('finds the activities of all students but those whose activity has just been removed', async () => {
  const { school, service } = setUp();
  const { instances, registrations } = flexStore(school);
  const [periodId, inPeriod] = [...registrations][0]!;
  // Collected before the deletion, so the service still asks for the removed activity.
  const offered = [...instances.values()].filter(one => one.periodId === periodId);
  const [removed] = offered;
  instances.delete(removed!.id);
  const found = await service.findActivities(offered as FlexTimeActivityInstance[]);
  const remaining = [...inPeriod.values()].filter(one => one.instanceId !== removed!.id);
  // Makes sure that there is something to compare.
  expect(remaining).not.toEqual([]);
  // Both sides become plain objects from person hash to activity ID, so the order does not matter.
  expect(Object.fromEntries([...found].map(([hash, { id }]) => [hash, id]))).toEqual(
    Object.fromEntries(remaining.map(one => [one.personHash, one.instanceId])),
  );
});

it('shows a student who has registered for the chosen activity since all activities were loaded', async () => {
  const { school, service } = setUp();
  const { instances, registrations } = flexStore(school);
  const [, inPeriod] = [...registrations][0]!;
  const [personHash, registration] = [...inPeriod][0]!;
  const instance = instances.get(registration.instanceId) as FlexTimeActivityInstance;
  // The first load must not find the student, so that an answer without them is cached for the
  // period.
  inPeriod.delete(personHash);
  expect((await service.findActivities([instance])).has(personHash)).toBe(false);

  inPeriod.set(personHash, registration);
  const category = { value: 'todaysFlexActivities' } as const;
  const chosen = { value: instance.id, label: 'Choir', data: instance, category };
  // The chosen activity has a cache of its own. With a shared one, the earlier answer would still
  // hide the student.
  const students = await service.fetchMembersForLists([chosen]);
  expect(students).toContainEqual(expect.objectContaining({ personHash }));
});
