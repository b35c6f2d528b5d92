/*
 * Tests how RosterService decides about a held-back sync, against a simulated backend and a mocked
 * dialog. Each test starts with waitingSync, sets the dialog's answers and calls handleViewError.
 * It then checks how often the owner was asked, what error is reported and how many syncs the
 * school has.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { sis } from '#local-platform/rostering/sis.ts';
import { sisCalls } from '#local-platform/rostering/sis-calls.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RosterService } from './roster-service.ts';

/**
 * The type includes undefined, so that tests can also answer as a dialog that was closed without a
 * choice.
 */
const proceed = (): Promise<boolean | undefined> => Promise.resolve(true);

function waitingSync({ isOwner = true } = {}) {
  const { school, transport } = testPlatform([sisCalls, sorlaManager], {
    caller: 'helen-marchetti',
  });
  const data = sis(school);
  // Must be set before the service reads the error, since this is what makes a sync wait for a
  // decision.
  data.error = 'MASS_DELETE';
  const choose = vi.fn(proceed);
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: PermissionsService, useValue: { hasPermission: () => isOwner } },
      { provide: SorlaFacade, useValue: { sorlaInfo: () => school } },
      { provide: SystemAlertModalService, useValue: { choose } },
    ],
  });
  // The number of syncs is taken before any decision, so tests can compare with it whatever the
  // simulated school starts with.
  return { school, data, choose, service: TestBed.inject(RosterService), runs: data.syncs.length };
}

it('confirms a mass deletion only once', async () => {
  const { data, choose, service, runs } = waitingSync();
  expect(await service.syncError.get()).toBe('MASS_DELETE');
  await service.handleViewError();
  // The first call started the sync, so this one finds nothing waiting and returns before the
  // dialog.
  await service.handleViewError();
  expect(data.syncs).toHaveLength(runs + 1);
  expect(choose).toHaveBeenCalledOnce();
  expect(await service.syncError.get()).toBeUndefined();
});

it('stops reporting a sync that was skipped, and asks again on request', async () => {
  const { data, choose, service, runs } = waitingSync();
  // Closing the dialog decides nothing, so the error is still reported afterwards.
  choose.mockResolvedValueOnce(undefined);
  await service.handleViewError();
  expect(await service.syncError.get()).toBe('MASS_DELETE');
  // Skipping only clears the cached error. The backend still holds the sync back, so the third
  // call reads the error afresh and asks again.
  choose.mockResolvedValue(false);
  await service.handleViewError();
  expect(await service.syncError.get()).toBeUndefined();
  await service.handleViewError();
  expect(choose).toHaveBeenCalledTimes(3);
  expect(data.syncs).toHaveLength(runs);
});

it('asks only owners', async () => {
  const { choose, service } = waitingSync({ isOwner: false });
  await service.handleViewError();
  expect(choose).not.toHaveBeenCalled();
});

it.each(['before', 'while'])(
  'deletes nobody of a Sorla that another tab opens %s the owner is asked',
  async when => {
    const { school, data, choose, service, runs } = waitingSync();
    const other = school.region.schools[1]!;
    // The caller has to belong to the other school too, so that it can become the one they have
    // open.
    other.people.set('helen-marchetti', school.people.get('helen-marchetti')!);
    sis(other).error = 'MASS_DELETE';
    const openOther = () => school.region.openSchools.set('helen-marchetti', other);
    if (when === 'before') openOther();
    // Opens the other school before answering, so the switch falls between the two checks in
    // handleViewError. In the "before" case the first check already stops it, without a question.
    choose.mockImplementation(() => (openOther(), proceed()));

    await service.handleViewError();
    // Both schools are checked, because a mass deletion would run in whichever one the backend has
    // open.
    expect([data.syncs.length, sis(other).syncs.length]).toEqual([runs, 14]);
  },
);
