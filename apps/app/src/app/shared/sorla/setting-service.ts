import { Service, inject } from '@angular/core';
import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { type SorlaSettingValue, settingOf } from '#domain/setting/sorla-settings.ts';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { injectReloadAfterLoss } from '#ui/stream-manager/inject-reload-after-loss.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SorlaService } from './sorla-service.ts';

/**
 * Changes the settings and modules of the current Sorla. Rejects if the backend refuses a change.
 */
@Service()
export class SettingService {
  private readonly cache = inject(CacheService);
  private readonly saves = inject(RunningSaves);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  /** Otherwise the page would show the former state, although the new one may be saved. */
  private readonly noticeLoss = injectReloadAfterLoss(() =>
    this.change(async hash => ({
      settings: await this.sorlaService.getSorlaSettings(hash),
      featureToggle: await this.sorlaService.getSorlaFeatureToggles(hash),
    })),
  );
  private lastChange: Promise<unknown> = Promise.resolve();

  updateSetting<Key extends SorlaSettingKey>(
    name: Key,
    value: NoInfer<SorlaSettingValue<Key>>,
  ): Promise<void> {
    return this.change(async hash => {
      await this.sorlaService.updateUserSorlaSettings(name, JSON.stringify(value));
      const sorla = this.sorlaFacade.allSorlas().find(one => one.hash === hash);
      return { settings: { ...sorla?.settings, [name]: value } };
    });
  }

  /**
   * For a setting with several parts. `change` receives the stored value, so that colleagues'
   * changes are kept.
   */
  changeSetting<Key extends SorlaSettingKey>(
    name: Key,
    change: (stored: SorlaSettingValue<Key>) => SorlaSettingValue<Key>,
  ): Promise<void> {
    return this.change(async hash => {
      const settings = await this.sorlaService.getSorlaSettings(hash);
      const value = change(settingOf(settings, name));
      await this.sorlaService.updateUserSorlaSettings(name, JSON.stringify(value));
      return { settings: { ...settings, [name]: value } };
    });
  }

  /** The call saves all switches, so fetch them first to keep a colleague's changes. */
  updateFeatureToggle(switches: Partial<Record<ModuleToggleKey, boolean>>): Promise<void> {
    return this.change(async hash => {
      const current = await this.sorlaService.getSorlaFeatureToggles(hash);
      const featureToggle = { ...current, ...switches };
      await this.sorlaService.updateUserSorlaFeatureToggles(featureToggle);
      return { featureToggle };
    });
  }

  /** Runs a change after those before it, so that a slow earlier one can't undo a later one. */
  inOrder<T>(change: () => Promise<T>): Promise<T> {
    const result = this.lastChange.then(change);
    this.lastChange = result.catch(() => undefined);
    return result;
  }

  private async change(
    save: (sorlaHash: string) => Promise<Parameters<SorlaFacade['updateSorla']>[1]>,
  ): Promise<void> {
    const hash = this.sorlaFacade.sorlaInfo()!.hash;
    const change = this.inOrder(async () => {
      await this.sorlaFacade.updateSorla(hash, await save(hash));
      // The actions that can be assigned depend on many settings.
      this.cache.clearCacheByNamespace(
        CacheKey.MY_CLASS_ACTIONS,
        CacheKey.SELECTION_ASSIGNER_CAROUSEL,
      );
    });
    change.catch(this.noticeLoss);
    await this.saves.add(change);
  }
}
