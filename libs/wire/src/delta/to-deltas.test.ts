import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { SorlaInputSchema } from '#generated/sorla_manager';
import { toDeltas } from './to-deltas.ts';

it('tells what changed, cleared fields included, and nothing else', () => {
  const changes = {
    name: 'Oak Hill',
    email: '',
    phoneNumber: undefined,
    sorlaPartnerId: 0,
    startDate: new Date(2026, 4, 3, 23, 30),
  };

  const input = create(SorlaInputSchema, toDeltas(changes));

  expect(input.name?.newString).toBe('Oak Hill');
  expect(input.email?.newString).toBe('');
  expect(input.phoneNumber).toBeUndefined();
  expect(input.sorlaPartnerId?.newInt32).toBe(0);
  expect(input.startDate?.newDate).toMatchObject({ year: 2026, month: 5, day: 3 });
});
