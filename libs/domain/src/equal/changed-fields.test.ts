import { create, fromBinary, toBinary } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { ImageInfoSchema } from '#generated/common';
import { changedFields } from './changed-fields.ts';

it('sees no change in a stored message, even with a field that only a newer backend knows', () => {
  const known = toBinary(ImageInfoSchema, create(ImageInfoSchema, { size: {} }));
  const [key, length, text] = [[0xba, 0x3e], 1, 65];
  const image = fromBinary(ImageInfoSchema, new Uint8Array([...known, ...key, length, text]));
  expect(image.$unknown).toHaveLength(1);
  expect(changedFields({ image }, { image: structuredClone(image) })).toEqual({});
});
