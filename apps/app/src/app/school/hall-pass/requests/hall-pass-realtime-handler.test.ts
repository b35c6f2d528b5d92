/*
 * Checks how many seconds the approval dialog gets for a request, depending on where the event
 * holds the pass and what it says about the time left. The event goes straight to handleEvent,
 * with a mock in place of the service that opens the dialog.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { RealtimeEventsService } from '#app/session/realtime-events/realtime-events-service.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { NotificationsFacade } from '#app/shared/notifications/notifications-facade.ts';
import { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import { HallPassActionsService } from '../hall-pass-actions-service.ts';
import { HallPassRealtimeHandler } from './hall-pass-realtime-handler.ts';

const NOW = Date.UTC(2026, 4, 12, 9);
/**
 * A negative number gives an end date before NOW.
 */
const until = (seconds: number) => ({
  id: 7,
  passName: 'Library',
  endDateIsoString: new Date(NOW + seconds * 1000).toISOString(),
  issuedTo: { hash: 'mei-tanaka', name: 'Mei Tanaka' },
});

// The second case has an end date 90 seconds away but expects 60, because secondsToExpire wins
// over the date. In the third, the date passed 300 seconds ago, so no time is left and the handler
// falls back to its usual 120.
test.each([
  ['in the notification', { notification: { metadata: { hallPass: until(90) } } }, 90],
  ['in the payload, with its seconds', { hallPass: { ...until(90), secondsToExpire: 60 } }, 60],
  ['that seems to have expired', { hallPass: until(-300) }, 120],
])('a request %s is shown with a countdown', async (_, payload, seconds) => {
  // Without fake timers this fixes only the date, so the countdown is exact while waitFor can
  // still poll.
  vi.setSystemTime(NOW);
  onTestFinished(() => void vi.useRealTimers());
  const askForApproval = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      { provide: HallPassActionsService, useValue: { askForApproval } },
      { provide: KioskPermissionsService, useValue: {} },
      { provide: NotificationsFacade, useValue: {} },
      { provide: RealtimeEventsService, useValue: {} },
    ],
  });
  const type = RealtimeEventType.HALL_PASS_APPROVAL_REQUEST;
  await TestBed.inject(HallPassRealtimeHandler).handleEvent({ type, payload });
  // handleEvent puts the question in a queue and does not wait for it, so the call may come after
  // its promise resolves.
  await vi.waitFor(() =>
    expect(askForApproval).toHaveBeenCalledWith(expect.objectContaining({ passId: 7, seconds })),
  );
});
