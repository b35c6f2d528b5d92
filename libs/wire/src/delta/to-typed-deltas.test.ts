import { expect, it } from 'vitest';
import { DeltaEventInfoSchema } from '#generated/event';
import { DeltaPollInfoSchema } from '#generated/poll';
import { toTypedDeltas } from './to-typed-deltas.ts';

it('writes each value as the type that the change set asks for', () => {
  const day = new Date(2026, 4, 3, 12);
  const event = toTypedDeltas(DeltaEventInfoSchema, {
    ticketPrice: 12.5,
    eventStart: day,
    title: undefined,
  });
  expect(event).toMatchObject({
    ticketPrice: { newFloat: 12.5 },
    eventStart: { newDateTime: { day: 3, seconds: 43_201 } },
  });
  const poll = toTypedDeltas(DeltaPollInfoSchema, { pollStyleId: 7, closeDate: null });
  const { closeDate, pollStyleId } = poll;
  expect([pollStyleId?.newUint32, closeDate?.newDate]).toEqual([7, undefined]);
  expect(closeDate).toBeDefined();
  expect(() => toTypedDeltas(DeltaPollInfoSchema, { colour: 'red' })).toThrow('colour');
});
