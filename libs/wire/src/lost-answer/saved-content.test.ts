import { type Transport, createRouterTransport } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { Content } from '#generated/services/content';
import { ContentViews } from '#generated/services/content_views';
import { SorlaContent } from '#generated/services/sorla_content';
import { grpcClient } from '../client/grpc-client.ts';
import { confirmWrites } from './confirm-writes.ts';

const post = (disableActions: boolean) => ({
  view: { case: 'longCard', value: { disableActions } } as const,
});

it.each([
  ['a visible post', post(false), undefined],
  ['a blocked post whose author is a moderator', post(true), false],
  ['a blocked post of any other author', undefined, false],
  ['a poll', { view: { case: 'longPollCard', value: {} } as const }, undefined],
])('finds %s without a verdict in the metadata', async (_, card, allPassed) => {
  const backend = createRouterTransport(({ service }) => {
    service(Content, { getContentMetadata: () => ({ contentContextHash: 'placed' }) });
    service(ContentViews, { loadContent: () => ({ content: card ? [card] : [] }) });
  });
  const unary: Transport['unary'] = (method, ...call) =>
    method.localName === 'addContent'
      ? Promise.reject(new TypeError('Failed to fetch'))
      : backend.unary(method, ...call);
  const network = { caller: () => Promise.resolve('clara'), reload: () => undefined };
  const client = grpcClient(SorlaContent, confirmWrites({ ...backend, unary }, network));
  const placed = await client.addContent({ contentHash: 'post' });
  expect([placed.contentContextHash, placed.moderationResult?.allPassed]).toEqual([
    'placed',
    allPassed,
  ]);
});
