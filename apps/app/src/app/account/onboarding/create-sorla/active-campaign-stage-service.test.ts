/*
 * Tests the CRM reports against an in-memory backend, so that requests pass through the connect
 * router without a network. `setUp` builds the service with a fake `LandingManager` and a fake
 * store for the opt-out. The stage methods return before anything is sent, so each test has to
 * wait before it can judge the calls.
 */
import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, it, onTestFinished, vi } from 'vitest';
import { LandingManager } from '#generated/services/landing_manager';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { ActiveCampaignStageService } from './active-campaign-stage-service.ts';

const person = { email: 'ada@mail.example', firstName: 'Ada', lastName: 'Quill' };

function setUp({ isDisabled = false } = {}) {
  const deals = ['deal-1', 'deal-2', 'deal-3'];
  // Each answer takes the next id off the list, so a service that took over a later id would show
  // 'deal-2' in its reports.
  const updateActiveCampaign = vi.fn(() => ({ dealid: deals.shift() ?? '' }));
  const transport = createRouterTransport(({ service }) => {
    service(LandingManager, { updateActiveCampaign });
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: KeyValueStore, useValue: { get: () => Promise.resolve(isDisabled) } },
    ],
  });
  const reports = () =>
    updateActiveCampaign.mock.calls.map(([request]: unknown[]) => {
      const { event, sorlatype, dealid } = request as Record<string, string>;
      return [event, sorlatype, dealid];
    });
  return { crm: TestBed.inject(ActiveCampaignStageService), updateActiveCampaign, reports };
}

it('ties the reports of one flow to one deal', async () => {
  const { crm, updateActiveCampaign, reports } = setUp();
  // No type is known yet, so this report is dropped and uses up no deal id.
  crm.verifiedEmailStage(person);
  crm.enteredFlowStage('TEACHER');
  crm.verifiedEmailStage(person);
  crm.verifiedEmailStage(person);
  crm.createdSorlaStage('oak', 'Oak School', 'place');
  await vi.waitFor(() => expect(updateActiveCampaign).toHaveBeenCalledTimes(3));
  // The type of the last report is still TEACHER, although `createdSorlaStage` clears it at once:
  // it is read when a report is queued, not when it is sent.
  expect(reports()).toEqual([
    ['VERIFIED_EMAIL', 'TEACHER', ''],
    ['VERIFIED_EMAIL', 'TEACHER', 'deal-1'],
    ['SORLA_CREATED', 'TEACHER', 'deal-1'],
  ]);
});

it('goes on after a failure', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const { crm, updateActiveCampaign } = setUp();
  // Only the first call fails. The second must still go out, which shows that an error doesn't
  // break the promise chain.
  updateActiveCampaign.mockImplementationOnce(() => {
    throw new Error('The CRM is down');
  });
  crm.enteredFlowStage('TEACHER');
  crm.verifiedEmailStage(person);
  crm.createdSorlaStage('oak', 'Oak School', 'place');
  await vi.waitFor(() => expect(updateActiveCampaign).toHaveBeenCalledTimes(2));
});

it.each([
  { isDisabled: false, reports: 1 },
  { isDisabled: true, reports: 0 },
])('sends $reports reports when opting out is $isDisabled', async ({ isDisabled, reports }) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { crm, updateActiveCampaign } = setUp({ isDisabled });
  crm.enteredFlowStage('TEACHER');
  crm.verifiedEmailStage(person);
  // Lets all pending work finish, so that zero calls means "not sent" rather than "not sent yet".
  await vi.runAllTimersAsync();
  expect(updateActiveCampaign).toHaveBeenCalledTimes(reports);
});
