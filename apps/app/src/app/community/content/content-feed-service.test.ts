import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { ContentFeed } from '#generated/services/content_feed';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { ContentFeedService } from './content-feed-service.ts';

it('tells entries apart that carry no ID of the list', async () => {
  const items = ['garden', 'choir'].map(value => ({ item: { contentContextHash: { value } } }));
  const transport = createRouterTransport(router =>
    router.service(ContentFeed, { getContentFeed: () => ({ items }) }),
  );
  TestBed.configureTestingModule({
    providers: [{ provide: GRPC_TRANSPORT, useValue: transport }],
  });
  const page = { offset: 0, limit: 10, filter: {} };
  const entries = await TestBed.inject(ContentFeedService).getContentFeed(page);
  expect(entries.map(({ itemId }) => itemId)).toEqual(['garden', 'choir']);
});
