import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { MobileCalendarService, toCalendarFile } from './mobile-calendar-service.ts';

const event = {
  title: 'A, B; C',
  location: 'Gym',
  fullBody:
    '<p>One, <b>two</b></p><ul><li><p>Three</p></li></ul><p>Four<br>Five</p><img src=x onerror="globalThis.hacked = true">',
  ticketUrl: 'https://tickets.example/\r\nATTENDEE:x',
  startTimestamp: BigInt(Date.UTC(2024, 2, 5, 14, 30)),
  endTimestamp: 0n,
};

afterEach(() => vi.unstubAllGlobals());

it('writes an event without an end, and runs or adds nothing from its texts', () => {
  const lines = toCalendarFile({ ...event, title: 'A, B; C\rATTENDEE:x' }, 'abc').split('\r\n');
  expect(lines.slice(6, -2)).toEqual([
    'UID:abc',
    'SEQUENCE:1',
    'DTSTAMP:20240305T143000Z',
    'DTSTART:20240305T143000Z',
    'SUMMARY:A\\, B\\; C\\nATTENDEE:x',
    'DESCRIPTION:One\\, two\\nThree\\nFour\\nFive',
    'URL:https://tickets.example/ATTENDEE:x',
  ]);
  expect(globalThis).not.toHaveProperty('hacked');
});

it.each([
  [[], 'createEventInteractivelyWithOptions', undefined],
  [[{}], 'findEventWithOptions', 'Event "A, B; C" already added to your calendar!'],
])('asks the phone first whether it has the event: %j', async (found, lastCall, notice) => {
  const calls: string[] = [];
  const answer =
    (name: string, result: unknown) =>
    (...given: unknown[]) => {
      calls.push(name);
      (given.at(-2) as (result: unknown) => void)(result);
    };
  vi.stubGlobal('plugins', {
    calendar: {
      getCalendarOptions: () => ({}),
      findEventWithOptions: answer('findEventWithOptions', found),
      createEventInteractivelyWithOptions: answer('createEventInteractivelyWithOptions', 'id'),
    },
  });
  vi.spyOn(TestBed.inject(AppRuntimeService), 'isNativeApp').mockReturnValue(true);
  const open = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'open');
  await TestBed.inject(MobileCalendarService).addLongEventContentToCalendar(event, 'abc');
  expect([calls.at(-1), open.mock.lastCall?.[0].message]).toEqual([lastCall, notice]);
});
