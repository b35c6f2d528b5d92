/*
 * Checks that two switches saved at the same time do not undo each other. Both services are the
 * real ones and reach a local platform through its transport, with a store that holds the
 * session's Sorla and a stub for the key-value storage.
 */
import { TestBed } from '@angular/core/testing';
import { provideState, provideStore } from '@ngrx/store';
import { expect, it } from 'vitest';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { sorlaSettings } from '#local-platform/sorla/sorla-settings.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { SorlaModuleStatesService } from './sorla-module-states-service.ts';

it('keeps both of two modules that are switched in different parts of a page', async () => {
  const { school, transport } = testPlatform([sorlaManager], { caller: 'robin-vale' });
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(sorlaFeature),
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: KeyValueStore, useValue: { set: () => Promise.resolve() } },
    ],
  });
  const { featureToggle } = sorlaSettings(school);
  // The session gets a copy of the switches. The final check therefore sees what was saved on the
  // platform and not a change made only in the session.
  const sorla = { hash: school.hash, settings: {}, featureToggle: { ...featureToggle } };
  await TestBed.inject(SorlaFacade).setSorlaSettings(sorla as unknown as SorlaMinimal);

  // Both saves start before either has finished. Each one sends all switches, so without a common
  // queue the later one could write back the old value of the other.
  await Promise.all([
    TestBed.inject(SettingService).updateFeatureToggle({ photoGalleryEnabled: false }),
    TestBed.inject(SorlaModuleStatesService).save(school.hash, 'flexTimeEnabled', false),
  ]);
  expect(featureToggle).toMatchObject({ photoGalleryEnabled: false, flexTimeEnabled: false });
});
