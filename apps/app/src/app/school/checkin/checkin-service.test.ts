/*
 * Runs CheckinService against the local platform, with only the dialogs mocked. Each case runs
 * once with and once without the right to bypass refusals. Two refused people lead to the summary,
 * in which staff can pick whom to check in anyway; a single refused person leads to the error
 * dialog.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import { OutcomeViews } from '#app/shared/people-selector/outcome-views.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { checkinManager } from '#local-platform/checkin/checkin-manager.ts';
import { saveReason } from '#local-platform/checkin/reasons.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { CheckinService } from './checkin-service.ts';

const MEI: PeopleSelectorPerson = { personHash: 'mei-tanaka', displayName: 'Mei' };
const LEILA: PeopleSelectorPerson = { personHash: 'leila-haddad', displayName: 'Leila' };

it.each([true, false])(
  'checks in whom staff pick from the refused, where they may (%s)',
  async canBypassError => {
    const { school, transport } = testPlatform([checkinManager], { caller: 'clara-whitlock' });
    // Neither Mei nor Leila passes the restriction to teachers, so the first attempt refuses both.
    const rules = { active: true, restriction: { roles: ['TEACHER'] } };
    const reason = saveReason(school, { name: 'Choir', ...rules });
    // Plays a staff member who picks the first refused person, or nobody when bypassing isn't
    // allowed.
    const openSummary = vi.fn<OutcomeViews['openSummary']>(({ errorsData }) =>
      Promise.resolve(canBypassError ? [errorsData[0]!.hash] : []),
    );
    // Resolves without an answer, as if the dialog had been closed.
    const openDialog = vi.fn<OutcomeViews['openDialog']>().mockResolvedValue(undefined);
    TestBed.configureTestingModule({
      providers: [
        { provide: GRPC_TRANSPORT, useValue: transport },
        { provide: OutcomeViews, useValue: { openSummary, openDialog } },
      ],
    });

    const service = TestBed.inject(CheckinService);
    const result = await service.createCheckinWithDialogs([MEI, LEILA], reason, { canBypassError });
    // Without the right to bypass, the summary may only inform.
    expect(openSummary.mock.lastCall![0].displayOnly).toBe(!canBypassError);
    // Mei was picked and is checked in by the second attempt. Leila was not picked, so she stays
    // refused.
    expect(result.successHashes).toEqual(canBypassError ? [MEI.personHash] : []);

    // With one person, the refusal goes to openDialog instead of the summary.
    await service.createCheckinWithDialogs([MEI], reason, { canBypassError });
    const refusal = openDialog.mock.lastCall![0];
    expect(refusal).toMatchObject({ type: 'error', canContinue: canBypassError });
    // The dialog waits for the user's answer.
    expect(refusal.closeTimeout).toBeUndefined();
  },
);
