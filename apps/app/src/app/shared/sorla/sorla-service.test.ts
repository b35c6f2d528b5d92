import { TestBed } from '@angular/core/testing';
import { createRouterTransport } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { SorlaManager } from '#generated/services/sorla_manager';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { directoryCalls } from '#local-platform/sorla-manager/directory-calls.ts';
import { districtCalls } from '#local-platform/sorla-manager/district-calls.ts';
import { assets } from '#local-platform/file-upload/assets.ts';
import { fileCalls } from '#local-platform/files/file-calls.ts';
import { rosterManager } from '#local-platform/rostering/roster-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import type { NewSorla } from './sorla-draft.ts';
import { SorlaService } from './sorla-service.ts';

function serviceWith(transport: ReturnType<typeof createRouterTransport>): SorlaService {
  TestBed.configureTestingModule({ providers: [{ provide: GRPC_TRANSPORT, useValue: transport }] });
  return TestBed.inject(SorlaService);
}

it('changes the profile of the Sorla, clears what is emptied and keeps the rest', async () => {
  const service = serviceWith(
    testPlatform([sorlaManager, directoryCalls, fileCalls], { caller: 'helen-marchetti' })
      .transport,
  );
  const before = await service.readUserSorla();
  await service.updateSorlaProfile({
    name: 'Maple Ridge',
    phone: '',
    websiteUrl: 'https://m.example',
  });

  const { memberCount, ...after } = (await service.readUserSorla())!;
  expect(memberCount).toBeGreaterThan(1000);
  expect(after).toMatchObject({ name: 'Maple Ridge', phone: '', websiteUrl: 'https://m.example' });
  expect(after.email).toBe(before?.email);
  expect(await service.getSorlaSchoolType()).toBe('MIDDLE');
  const { dashboardInfo, settings, featureToggle } = await service.getUserSorlaAccountInfo();
  expect([dashboardInfo.name, dashboardInfo.memberCount]).toEqual(['Maple Ridge', memberCount]);
  expect(settings).toContainEqual(
    expect.objectContaining({ keyName: 'PASS_OVERDUE_TIMEOUT', value: '60' }),
  );
  expect(featureToggle.hallPassEnabled).toBe(true);

  await expect(service.updateSorlaProfile({})).rejects.toThrow('Nothing to update');
});

it('founds a Sorla, changes it and deletes it', async () => {
  const service = serviceWith(
    testPlatform([sorlaManager, directoryCalls, districtCalls], { caller: 'robin-vale' }).transport,
  );
  const [district] = await service.fetchSorlaDistricts();
  const oakHill = {
    name: 'Oak Hill',
    adminEmail: 'head@oakhill.example',
    sorlaPartnerId: 0,
    sorlaDistrictId: district!.id,
  } as NewSorla;
  const created = await service.createSorlas(oakHill);
  expect([created.district?.id, created.partner]).toEqual([district!.id, undefined]);
  await expect(service.createSorlas(oakHill)).rejects.toThrow('belongs to an account');

  const hash = created.hash!.value;
  await service.updateSorla(hash, {
    sorlaDistrictId: 0,
    sorlaPartnerId: 1,
    startDate: new Date(2027, 4, 3, 23, 30),
  });
  const { name, startDate, partner, district: after } = await service.getSorla(hash);
  expect([name, startDate?.day, partner?.id, after]).toEqual(['Oak Hill', 3, 1, undefined]);

  await service.deleteSorla(hash);
  await expect(service.getSorla(hash)).rejects.toThrow('No Sorla');
});

it('adds all files or none, and answers with those that are left', async () => {
  const platform = testPlatform([fileCalls], { caller: 'robin-vale' });
  const service = serviceWith(platform.transport);
  assets(platform.school).set('assets/map.pdf', {
    type: 'application/pdf',
    bytes: new Uint8Array(),
  });
  const menu = { url: 'https://lunch.example', title: 'Menu' };
  await expect(service.addFiles([menu, {}])).rejects.toThrow('Unable to add');
  const [first] = await service.addFiles([menu, { assetPath: 'assets/map.pdf' }]);
  const [left] = await service.removeFile(first!.hash);
  expect(left).toMatchObject({ name: '', fileExtension: 'pdf' });
});

it('reads the roster jobs in pages', async () => {
  const service = serviceWith(
    testPlatform([rosterManager], { caller: 'helen-marchetti' }).transport,
  );
  const jobs = await service.getRosterJobs(0, 3);
  expect(jobs).toHaveLength(3);
  expect(await service.getRosterJobs(1, 2)).toEqual(jobs.slice(1));
});

it('treats a refusal and an empty answer as failures', async () => {
  const refusal = { status: StatusCode.ERROR, reason: [{ message: 'The name is taken' }] };
  const service = serviceWith(
    createRouterTransport(router =>
      router.service(SorlaManager, { createSorlas: () => ({}), updateSorlas: () => refusal }),
    ),
  );
  await expect(service.createSorlas({} as NewSorla)).rejects.toThrow('did not return a sorla');
  await expect(service.updateSorla('oak', { name: 'Maple' })).rejects.toThrow('The name is taken');
});
