import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { GRPC_TRANSPORT } from '#wire/client';
import { HallPassService } from './hall-pass-service.ts';

it('says so when a pass could not be ended', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const transport = createRouterTransport(() => undefined); // answers every call with an error
  TestBed.configureTestingModule({ providers: [{ provide: GRPC_TRANSPORT, useValue: transport }] });

  await TestBed.inject(HallPassService).expireHallPass(7);

  await vi.waitFor(() => {
    TestBed.tick();
    expect(document.body.textContent).toContain('Sorry, could not end hall pass');
  });
});
