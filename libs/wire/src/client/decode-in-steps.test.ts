/*
 * Runs a real client and transport against a stubbed fetch() to check that a long answer is
 * decoded correctly, without blocking the page, and can be cancelled on the way.
 */
import { create, fromBinary, toBinary } from '@bufbuild/protobuf';
import { Code } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { GetPeopleForSelectorResponseSchema as Schema } from '#generated/people_collection';
import { PeopleCollection } from '#generated/services/people_collection';
import { grpcClient } from './grpc-client.ts';
import { grpcWebTransport } from './grpc-web-transport.ts';

/** A part of a response: flags, length and content. */
const envelope = (flags: number, content: Uint8Array) => [
  flags,
  0,
  content.length >> 16,
  (content.length >> 8) & 255,
  content.length & 255,
  ...content,
];

it('decodes a long answer in steps that leave the page its turn, unless the call is cancelled', async () => {
  // Gives about 640 kB, which is split into roughly 40 pieces of at least 16,384 bytes.
  const people = Array.from({ length: 900 }, (_, index) => ({
    displayName: `Student ${index} `.repeat(60),
  }));
  const bytes = toBinary(Schema, create(Schema, { people }));
  const ending = new TextEncoder().encode('grpc-status: 0\r\n');
  const body = new Uint8Array([...envelope(0, bytes), ...envelope(128, ending)]);
  // Each call needs a new Response, because a body can be read only once.
  vi.spyOn(globalThis, 'fetch').mockImplementation(() => Promise.resolve(new Response(body)));
  // Every reading of the clock advances it by 5 milliseconds.
  let now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => (now += 5));
  const client = grpcClient(
    PeopleCollection,
    grpcWebTransport(
      () => '',
      next => next,
    ),
  );

  let turns = 0;
  // The timer fires only between tasks, so its count shows whether other work got a turn.
  const timer = setInterval(() => turns++);
  await expect(client.getPeopleForSelector({})).resolves.toEqual(fromBinary(Schema, bytes));
  clearInterval(timer);
  expect(turns).toBeGreaterThan(0);

  const call = client.getPeopleForSelector({});
  // Cancels in a later task, when the call is already under way.
  setTimeout(call.cancel);
  await expect(call).rejects.toMatchObject({ code: Code.Canceled });
});
