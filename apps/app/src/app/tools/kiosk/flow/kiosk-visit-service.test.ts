/*
 * Scans two students in a row and checks that the second result waits until the first outcome was
 * visible for about a second. The three cases end the first visit in different ways, and the
 * expectation is the same for each. Fake timers make the wait exact, and stubs stand in for the
 * server, sound and dialogs.
 */
import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { NEVER } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { PeopleCollection } from '#generated/services/people_collection';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { KioskAudioService } from '../kiosk-audio-service.ts';
import { KioskService } from '../kiosk-service.ts';
import type { KioskFlowConfig, KioskSummary, KioskType } from './kiosk-flow-config.ts';
import { KioskVisitService } from './kiosk-visit-service.ts';

// Fake timers would otherwise stay on for whatever test runs next.
afterEach(() => void vi.useRealTimers());

it.each<[string, KioskType['act']]>([
  ['a result', () => Promise.resolve({ title: 'Mei' } as KioskSummary)],
  ['a refusal', () => Promise.resolve({ heading: 'Mei', refusals: ['Already checked in'] })],
  ['a failure', () => Promise.reject(new Error('offline'))],
])('shows %s for a second before the student who has scanned next', async (_, act) => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  // Answers every ID with the same empty person, so the two visits differ only in their offers.
  const transport = createRouterTransport(({ service }) => {
    service(PeopleCollection, { getPersonByStudentId: () => ({ person: {} }) });
  });
  const modal = {
    preload: () => Promise.resolve(),
    open: () => Promise.resolve({ close: vi.fn() }),
  };
  TestBed.configureTestingModule({
    providers: [
      KioskVisitService,
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: KioskAudioService, useValue: { play: vi.fn() } },
      { provide: KioskService, useValue: { scanStarted: NEVER } },
      { provide: SystemAlertModalService, useValue: modal },
    ],
  });
  const visit = TestBed.inject(KioskVisitService);
  // With this flag and one offer per scan, the action runs without a choice step, so the test
  // never has to choose.
  const config = { takesSingleOfferAtOnce: true, texts: { FAILED: 'Failed' } } as KioskFlowConfig;
  const offers = (act: KioskType['act']) => [{ act } as KioskType];
  const leila = { title: 'Leila' } as KioskSummary;
  // Neither scan is awaited, so the second one arrives while the first is still under way.
  visit.scan('mei', config, offers(act));
  visit.scan(
    'leila',
    config,
    offers(() => Promise.resolve(leila)),
  );
  // Checks at 900 and 1100 milliseconds, which places the change between the two.
  await vi.advanceTimersByTimeAsync(900);
  expect(visit.step().summary).not.toBe(leila);
  await vi.advanceTimersByTimeAsync(200);
  expect(visit.step().summary).toBe(leila);
});
