import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { FailureService } from '#ui/failure/failure-service.ts';
import {
  readCheckinReasonQrCode,
  readFlexTimeActivityQrCode,
  readIdQrCode,
  readScannedId,
  writePayload,
} from './qr-code-payload.ts';
import { QrCodeService } from './qr-code-service.ts';

const REASON = '{"type":"CHECKIN_REASON","data":{"reasonId":12}}';
const ACTIVITY = '{"type":"FLEX_TIME_ACTIVITY","data":{"id":"34"}}';
const UNREADABLE = 'Failed to read QR string';

it('writes and reads the texts that are on printed codes', () => {
  expect([writePayload('CHECKIN_REASON', 12), writePayload('FLEX_TIME_ACTIVITY', '34')]).toEqual([
    REASON,
    ACTIVITY,
  ]);
  expect(readCheckinReasonQrCode(REASON)).toEqual({ reasonId: 12 });
  expect(readFlexTimeActivityQrCode(ACTIVITY)).toEqual({ id: '34' });
});

it.each([
  [ACTIVITY, readIdQrCode, UNREADABLE],
  [ACTIVITY, readCheckinReasonQrCode, UNREADABLE],
  [REASON, readFlexTimeActivityQrCode, 'QR code is not a Flex Time Activity QR code'],
  ['{"data":{"id":"34"}}', readFlexTimeActivityQrCode, UNREADABLE],
  ['{"type":"ID","data":{"id":{}}}', readIdQrCode, UNREADABLE],
  ['null', readIdQrCode, UNREADABLE],
  ['https://school.org', readCheckinReasonQrCode, UNREADABLE],
])('refuses %s', (text, read, message) => {
  expect(() => read(text)).toThrow(message);
});

it.each([
  [' {"type":"ID","data":{"id":12345}}\n', '12345'],
  [' 00417 ', '00417'],
  ['{broken', '{broken'],
  [ACTIVITY, undefined],
])('finds the ID number in %j', (text, id) => {
  expect(readScannedId(text)).toBe(id);
});

it('draws no code for an empty value, and reports one that is too long', async () => {
  const report = vi.spyOn(TestBed.inject(FailureService), 'report').mockReturnValue();
  const codes = TestBed.inject(QrCodeService);
  expect(await codes.createIdQrCode('00417')).toMatch(/^data:image\/svg\+xml,/);
  expect(await codes.createCheckinReasonQrCode(0)).toBeUndefined();
  expect(await codes.createWebsiteUrlQrCode('x'.repeat(5000))).toBeUndefined();
  expect(report).toHaveBeenCalledOnce();
});
