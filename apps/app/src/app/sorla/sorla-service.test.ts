/*
 * Tests the service for Sorlas through its real requests, with only the transport replaced. The
 * first test reads, updates and reads again on the local test platform, so it sees what was
 * stored. The second uses a hand-made router whose answers arrive normally but carry no result or
 * an error status.
 */
import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { StatusCode } from '#generated/common';
import { SorlaManager } from '#generated/services/sorla_manager';
import { GRPC_TRANSPORT } from '#wire/client';
import { sorlaManager } from '../../../../local-platform/src/services/sorla-manager.ts';
import { testPlatform } from '../../../../local-platform/src/test-platform.ts';
import type { NewSorla } from './sorla-draft.ts';
import { SorlaService } from './sorla-service.ts';

function serviceWith(transport: ReturnType<typeof createRouterTransport>): SorlaService {
  // The transport has to be provided before the first inject, which fixes the providers of the
  // test module.
  TestBed.configureTestingModule({ providers: [{ provide: GRPC_TRANSPORT, useValue: transport }] });
  return TestBed.inject(SorlaService);
}

it('changes the profile of the Sorla, clears what is emptied and keeps the rest', async () => {
  const service = serviceWith(
    testPlatform([sorlaManager], { caller: 'helen-marchetti' }).transport,
  );
  const before = await service.readUserSorla();
  // An empty phone is a change that clears the number, whereas the omitted email and school type
  // must stay as they are.
  await service.updateSorlaProfile({
    name: 'Maple Ridge',
    phone: '',
    websiteUrl: 'https://m.example',
  });

  const { memberCount, ...after } = (await service.readUserSorla())!;
  expect(memberCount).toBeGreaterThan(1000);
  expect(after).toMatchObject({ name: 'Maple Ridge', phone: '', websiteUrl: 'https://m.example' });
  expect(after.email).toBe(before?.email);
  expect(after.schoolType).toBe('MIDDLE');

  await expect(service.updateSorlaProfile({})).rejects.toThrow('Nothing to update');
});

it('takes no refusal for a success', async () => {
  const createSorlas = vi.fn().mockReturnValue({});
  // The call itself succeeds with this answer, so the service has to read the status to reject.
  const refusal = { status: StatusCode.ERROR, reason: [{ message: 'The name is taken' }] };
  const service = serviceWith(
    createRouterTransport(router =>
      router.service(SorlaManager, { createSorlas, updateSorlas: () => refusal }),
    ),
  );
  const sorla = { name: 'Oak Hill', sorlaPartnerId: 0, sorlaDistrictId: 3 } as NewSorla;
  await expect(service.createSorlas(sorla)).rejects.toThrow('did not return a sorla');
  const [{ sorla: sent }] = createSorlas.mock.calls[0] as [{ sorla: object[] }];
  expect(sent[0]).toMatchObject({ name: 'Oak Hill', district: { id: 3 } });
  // The partner ID 0 stands for no partner and must not be sent, unlike the district ID 3.
  expect(sent[0]).not.toHaveProperty('partner.id');

  await expect(service.updateSorla('oak', { name: 'Maple' })).rejects.toThrow('The name is taken');
  await expect(service.addFiles([{ url: 'https://a.example' }, {}])).rejects.toThrow(
    'Unable to add',
  );
});
