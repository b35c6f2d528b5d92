/*
 * Runs the stream scroller against an in-memory server and compares the text it renders. The query
 * travels from the component's signal through the filter input to the control call, which stores
 * it for the stream to read. One test walks through four queries in turn on the same component.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, createRouterTransport } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { StreamItemPosition } from '#generated/list_stream';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { SlStreamItemDirective } from './sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from './sl-stream-scroller-component.ts';

@Component({
  imports: [SlStreamItemDirective, SlStreamScrollerComponent],
  template: `
    <sl-stream-scroller
      rpcStream="streamSorlaHallPasses"
      rpcControl="streamSorlaHallPassesControl"
      [service]="client"
      [filter]="{ query: query() }"
    >
      <ng-template [slStreamItem]="client.streamSorlaHallPasses" let-id="itemId">
        {{ id }}
      </ng-template>
      <p sl-stream-empty>Nobody is out</p>
      <p sl-stream-front-exhausted>That is all</p>
    </sl-stream-scroller>
  `,
})
class PassesComponent {
  readonly client = grpcClient(HallPassManager);
  readonly query = signal('');
}

/** Lists the passes whose ID contains the query. The query "fail" causes an error. */
const transport = createRouterTransport(({ service }) => {
  // Shared by both calls below: the control call writes it and the stream reads it.
  let query: unknown;
  service(HallPassManager, {
    streamSorlaHallPassesControl({ info }) {
      if (info.case === 'streamFilter') query = info.value.keyValues['query']!.values.value;
      return { streamId: { id: 1 } };
    },
    async *streamSorlaHallPasses(_, { signal }) {
      if (query === 'fail') throw new ConnectError('Not for you', Code.PermissionDenied);
      // An unset query would become the text "undefined", which none of the IDs contain. With
      // "office", only "office-1" is left.
      const found = ['library-1', 'library-2', 'office-1'].filter(id => id.includes(String(query)));
      for (const [index, id] of found.entries()) yield { itemMetadata: { id, index }, item: {} };
      // Carries a position instead of an item. The expected "That is all" depends on it.
      yield { itemMetadata: { placeholder: true, position: StreamItemPosition.FRONT_END } };
      // Keeps the stream open, as a live one would be, until the client cancels it.
      await new Promise(resolve => signal.addEventListener('abort', resolve));
    },
  });
});

it('shows the entries of a live list, that it is empty, or why it failed', async () => {
  // The test's document has no sizes, but only visible items are rendered.
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(800);
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(80);
  TestBed.configureTestingModule({ providers: [{ provide: GRPC_TRANSPORT, useValue: transport }] });
  const fixture = TestBed.createComponent(PassesComponent);
  const element = fixture.nativeElement as HTMLElement;
  // Retries until the text matches, since entries arrive asynchronously. The whitespace is
  // collapsed because the template puts line breaks around each ID.
  const shows = (text: string) =>
    vi.waitFor(async () => {
      await fixture.whenStable();
      expect(element.textContent.replaceAll(/\s+/g, ' ').trim()).toBe(text);
    });

  await shows('library-1 library-2 office-1 That is all');
  fixture.componentInstance.query.set('office');
  await shows('office-1 That is all');
  // No ID contains "gym", so only the end marker arrives, and the empty text is expected without
  // "That is all".
  fixture.componentInstance.query.set('gym');
  await shows('Nobody is out');
  fixture.componentInstance.query.set('fail');
  // The second sentence stands for the permission code. The server's own "Not for you" must not
  // appear.
  await shows('There was an issue loading this stream. You do not have permission to do this.');
});
