/*
 * Checks which error message appears when somebody tries to check out with a scanned code. Each
 * row gives a saved reason, the scanned text and the expected message. The scanner and the dialog
 * service are replaced, while the calls go through the transport of the local test platform, so
 * the messages pass through the real service.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { BarcodeScanner } from '#app/core/barcode-scanner/barcode-scanner.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { checkinManager } from '#local-platform/checkin/checkin-manager.ts';
import { reasonCalls } from '#local-platform/checkin/reason-calls.ts';
import { saveReason } from '#local-platform/checkin/reasons.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import '#local-platform/flex-time/flex-checkins.ts';
import { SelfCheckinService } from './self-checkin-service.ts';

const CODE = '{"type":"CHECKIN_REASON","data":{"reasonId":77}}';
/**
 * Has the ID from CODE, so that scanning CODE finds it. It does not set `allowCheckout`, which the
 * second row relies on.
 */
const CHOIR = { id: 77, name: 'Choir', active: true, selfCheckIn: true };

// The first row also lacks `allowCheckout`, so it passes only if the inactive check comes first.
// The activity row expects the message of a check-in attempt, because activity codes ignore the
// direction. `undefined` means that no dialog may open.
it.each([
  ['an inactive reason', { ...CHOIR, active: false }, CODE, '"Choir" is currently inactive'],
  ['a reason without check outs', CHOIR, CODE, '"Choir" does not allow checkouts'],
  [
    'an activity that is not on',
    CHOIR,
    '{"type":"FLEX_TIME_ACTIVITY","data":{"id":"9"}}',
    'This activity is not on today.',
  ],
  ['a code of something else', CHOIR, 'https://school.org', 'Failed to read QR string'],
  ['nothing, and has left the camera', CHOIR, '', undefined],
])('says what is wrong if somebody checks out by scanning %s', async (_, reason, text, message) => {
  const { school, transport } = testPlatform([checkinManager, reasonCalls], {
    caller: 'mei-tanaka',
  });
  saveReason(school, reason);
  const open = vi.fn<SystemAlertModalService['open']>();
  // The last row returns an empty text with `cancelled` false, so it covers the check for empty
  // text and not the one for a cancelled scan.
  const scan = () => Promise.resolve({ cancelled: false, text });
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: BarcodeScanner, useValue: { scan } },
      { provide: SystemAlertModalService, useValue: { open } },
    ],
  });
  await TestBed.inject(SelfCheckinService).openScanner(true);
  // Compares the whole list of calls, so a second dialog would fail the test too.
  expect(open.mock.calls.map(([data]) => data.message)).toEqual(message ? [message] : []);
});
