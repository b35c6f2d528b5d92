/*
 * Tests `SettingService` against a local platform that plays the backend, reached through the real
 * transport token. `openSorla` returns both sides: the objects that the backend holds and the
 * facade that the app reads. Tests alter the former directly to play a colleague, then check that
 * a save keeps that change and that both sides agree.
 */
import { TestBed } from '@angular/core/testing';
import { provideState, provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import type { SorlaSettings } from '#domain/setting/sorla-settings.ts';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { sorlaSettings } from '#local-platform/sorla/sorla-settings.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { SettingService } from './setting-service.ts';

async function openSorla(caller: string) {
  const { school, transport } = testPlatform([sorlaManager], { caller });
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(sorlaFeature),
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: KeyValueStore, useValue: { set: () => Promise.resolve() } },
    ],
  });
  const { settings, featureToggle } = sorlaSettings(school);
  const facade = TestBed.inject(SorlaFacade);
  // The copies keep the app's state apart from the backend's, so a change made in the backend
  // stays unknown to the app until it fetches.
  const sorla = {
    hash: school.hash,
    settings: { ...settings },
    featureToggle: { ...featureToggle },
  };
  await facade.setSorlaSettings(sorla as unknown as SorlaMinimal);
  return {
    facade,
    featureToggle,
    settings: settings as SorlaSettings,
    service: TestBed.inject(SettingService),
  };
}

it('switches modules without undoing what others have switched meanwhile', async () => {
  const { facade, featureToggle, service } = await openSorla('robin-vale');
  // Made behind the app's back, whose own copy of the switches is now out of date.
  featureToggle.checkinEnabled = false;

  // Started together on purpose. If both fetched the switches before either had saved, the second
  // save would switch the first module on again.
  await Promise.all([
    service.updateFeatureToggle({ directMessagingEnabled: false }),
    service.updateFeatureToggle({ hallPassEnabled: false }),
  ]);

  const changed = { checkinEnabled: false, directMessagingEnabled: false, hallPassEnabled: false };
  expect(featureToggle).toMatchObject({ ...changed, trackingEnabled: true });
  expect(facade.sorlaInfo()?.featureToggle).toMatchObject(featureToggle);
});

it('changes parts of a setting without undoing those that others have changed', async () => {
  const { facade, service, settings } = await openSorla('ravi-menon');
  Object.assign(settings, { DATE_RANGE_PRESETS_INACTIVE: ['today'] });
  // Appends to what the backend has stored, not to the app's copy, which lacks `today`.
  const add = (value: string) =>
    service.changeSetting('DATE_RANGE_PRESETS_INACTIVE', stored => [...stored, value]);

  await Promise.all([add('yesterday'), add('last_week')]);
  // The order shows that the second change started from the result of the first.
  const all = ['today', 'yesterday', 'last_week'];
  expect(settings.DATE_RANGE_PRESETS_INACTIVE).toEqual(all);
  expect(facade.getSetting('DATE_RANGE_PRESETS_INACTIVE')).toEqual(all);
});

it('applies a setting once it is saved, and none that is refused', async () => {
  const { facade, service } = await openSorla('ravi-menon');
  await service.updateSetting('PASS_MAX_PASSES', 3);
  expect(facade.getSetting('PASS_MAX_PASSES')).toBe(3);
  // A setting that wasn't saved keeps its value, so the new one is merged into the others.
  expect(facade.getSetting('PASS_ALLOW_NOTE')).toBe(true);

  // This caller may save settings but not switch modules, and the refused switch must stay on in
  // the app.
  await expect(service.updateFeatureToggle({ directMessagingEnabled: false })).rejects.toThrow();
  expect(facade.getModuleEnabled('directMessagingEnabled')).toBe(true);
});

it('reloads the actions of My Class, which depend on the settings', async () => {
  const { service } = await openSorla('ravi-menon');
  const fetch = vi.fn(() => Promise.resolve([]));
  const actions = TestBed.inject(CacheService).create(CacheKey.MY_CLASS_ACTIONS, fetch);
  // Fills the cache, so the second `get` would not fetch again unless the save had cleared it.
  await actions.get();
  await service.updateSetting('BM_CONSEQUENCE_ENABLE', false);
  await actions.get();
  expect(fetch).toHaveBeenCalledTimes(2);
});
