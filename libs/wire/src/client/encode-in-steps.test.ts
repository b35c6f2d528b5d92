import { create, fromBinary, toBinary } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { SyncPeopleBulkRequestSchema as Schema } from '#generated/people';
import { ENCODED, encodeInSteps } from './encode-in-steps.ts';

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
  const encoded = await encodeInSteps(Schema, request);
  expect(fromBinary(Schema, toBinary(ENCODED, encoded as never))).toEqual(request);
});
