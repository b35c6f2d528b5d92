import { create } from '@bufbuild/protobuf';
import { Code } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { OpenSorlaResponseSchema } from '#generated/people';
import { DeleteSorlasResponseSchema } from '#generated/sorla_manager';
import { expectOk } from './expect-ok.ts';

it('fails with the first reason where the answer says no', async () => {
  const { BUSY, ERROR, INSUFFICIENT_PERMISSIONS: status } = StatusCode;
  const reasons = [{ message: 'Still in use' }, { message: 'Too young' }];
  const refusals = [
    [create(DeleteSorlasResponseSchema, { status, reason: reasons }), 'Still in use', 7],
    [create(OpenSorlaResponseSchema, { status: BUSY, reason: reasons[1]! }), 'Too young', 8],
    [create(OpenSorlaResponseSchema, { status: ERROR }), '', Code.Unknown],
  ] as const;
  for (const [answer, message, code] of refusals) {
    await expect(expectOk(Promise.resolve(answer))).rejects.toMatchObject({ message, code });
  }
});

it('hands on the answer where it says yes', async () => {
  const answer = create(OpenSorlaResponseSchema);
  await expect(expectOk(Promise.resolve(answer))).resolves.toBe(answer);
});
