/*
 * Runs the admin people page's service against a local platform instead of a real backend, signed
 * in as one school manager. The test makes everybody unregistered, works out the addresses of the
 * manager's own school from the platform's data, and then expects the statistics, the exported
 * file and the sent invitations to match that one list. The steps build on each other: the filter
 * chosen at the start decides what the export contains later.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { PEOPLE_CHANGED } from '#app/shared/people-data/people-changed.ts';
import { outbox } from '#local-platform/outbox.ts';
import { peopleAdminManager } from '#local-platform/people/people-admin-manager.ts';
import { sorlaPeopleManager } from '#local-platform/people/sorla-people-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { AdminPeopleService } from './admin-people-service.ts';

it("counts, exports and invites only a school manager's own people", async () => {
  const { transport, school } = testPlatform([sorlaPeopleManager, peopleAdminManager], {
    caller: 'bettina-krause',
  });
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideEffects(),
      AdminPeopleService,
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: UserStorage, useValue: { getItem: vi.fn(), setItem: vi.fn() } },
    ],
  });
  const page = TestBed.inject(AdminPeopleService);
  await vi.waitFor(() => expect(page.figures()).toBeDefined());
  // Registered is active at first, so pressing each primary entry once turns it off and turns the
  // unregistered one on.
  for (const entry of page.primaryStatFilters()) page.toggleFilter(entry);

  // The chosen statistic stays selected when new figures arrive.
  for (const [hash, one] of school.people) school.people.set(hash, { ...one, isRegistered: false });
  const [own] = school.people.get('bettina-krause')!.parentGroup!;
  // Built after the loop above, so everybody in the school counts as unregistered. People of other
  // schools add an empty array, which flatMap drops.
  const emails = [...school.people.values()].flatMap(one =>
    one.parentGroup!.includes(own!) ? one.email : [],
  );
  // The platform's data was changed directly, so the statistics reload only through this restart.
  // The old figures stay until then, hence the wait for the new count.
  await TestBed.inject(StreamManager).restartStreams(PEOPLE_CHANGED);
  await vi.waitFor(() => expect(page.figures()!.unregisteredCount).toBe(emails.length));
  expect(page.streamFilter()).toMatchObject({ 'searchData.registered': false });

  // The stub keeps the Blob that the export hands over, so that its text can be read back.
  const createObjectURL = vi.fn<(blob: Blob) => string>(() => '#');
  Object.assign(URL, { createObjectURL, revokeObjectURL: vi.fn() });
  await page.exportPeople();
  const file = await createObjectURL.mock.lastCall![0].text();
  expect(file.match(/[\w.-]+@[\w.]+/g)).toEqual(emails);

  // Emptied in place, so that only the messages of the next call are compared.
  outbox(school.region).length = 0;
  await TestBed.inject(PeopleManagerService).resendAllInvites();
  expect(outbox(school.region).map(({ to }) => to)).toEqual(emails);
  // An invitation registers nobody, so the count stays the same after sending.
  expect(await page.countInvites()).toBe(emails.length);
});
