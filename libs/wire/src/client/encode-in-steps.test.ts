/*
 * Checks that a request encoded in parts decodes to the same message, with its head in front.
 */
import { create, fromBinary } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { SyncPeopleBulkRequestSchema as Schema } from '#generated/people';
import { encodeInSteps } from './encode-in-steps.ts';

it('sends what a request says, its lists in their order', async () => {
  const request = create(Schema, {
    useRole: 'STUDENT',
    archivePeople: true,
    personFields: [
      { email: 'a@b.example', group: ['Chess', 'Band'] },
      {},
      { email: 'c@d.example' },
    ],
  });
  const body = await encodeInSteps(Schema, request);
  // The length starts after the flags byte and leaves out the five bytes of the head.
  expect(new DataView(body.buffer).getUint32(1)).toBe(body.length - 5);
  expect(fromBinary(Schema, body.subarray(5))).toEqual(request);
});
