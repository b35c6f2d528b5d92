import { Component, resource } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { StreamManager } from '../stream-manager/stream-manager.ts';
import { SlLoadStatusComponent } from './sl-load-status-component.ts';

@Component({
  imports: [SlLoadStatusComponent],
  template: `<sl-load-status failed="No people" [source]="people">Loading</sl-load-status>`,
})
class PageComponent {
  settle?: { resolve(names: string[]): void; reject(error: Error): void };
  readonly people = resource({
    loader: () => new Promise<string[]>((resolve, reject) => (this.settle = { resolve, reject })),
  });
}

it('shows loading, failure and retry, stays quiet during a refresh, and reports each failure', async () => {
  const capture = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: Monitoring, useValue: { capture } }] });
  const fixture = TestBed.createComponent(PageComponent);
  const page = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  const shows = (text: RegExp) =>
    vi.waitFor(() => {
      TestBed.tick();
      expect(element.textContent.trim()).toMatch(text);
    });
  const fail = (code: Code) => page.settle!.reject(new GrpcError(new ConnectError('', code)));

  await shows(/^Loading$/);
  fail(Code.Internal);
  await shows(/^No people\s*Try again$/);
  element.querySelector('button')!.click();
  await shows(/^Loading$/);
  page.settle!.resolve(['Ada']);
  await shows(/^$/);

  page.people.reload();
  await shows(/^$/);
  fail(Code.PermissionDenied);
  await shows(/^No people\. You do not have permission to do this\.$/);
  expect(capture).toHaveBeenCalledTimes(2);

  // As when the connection returns.
  void TestBed.inject(StreamManager).restartAllStreams();
  await shows(/^Loading$/);
});
