import { Service, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { type SorlaSettingValue, settingOf } from '#domain/setting/sorla-settings.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { SorlaActions, sorlaFeature } from './sorla-store.ts';

const CACHE_KEY = 'cachedSorla';

/** The school in which the signed-in person works, and the others that they belong to. */
@Service()
export class SorlaFacade {
  private readonly store = inject(Store);
  private readonly deviceStore = inject(KeyValueStore);
  private readonly tab = inject(TabSession);
  private readonly failures = inject(FailureService);

  readonly sorlaInfo = this.store.selectSignal(sorlaFeature.selectCurrentSorla);
  readonly allSorlas = this.store.selectSignal(sorlaFeature.selectAllSorlas);

  getSetting<Key extends SorlaSettingKey>(name: Key): SorlaSettingValue<Key> {
    return settingOf(this.sorlaInfo()?.settings, name);
  }

  getModuleEnabled(key: ModuleToggleKey): boolean {
    return this.sorlaInfo()?.featureToggle?.[key] ?? false;
  }

  /** Adds the person's other Sorlas, with name and logo only. */
  fetchAllSorlas(): void {
    this.store.dispatch(SorlaActions.getAllSorlas());
  }

  /** Shows the Sorla of the last visit until the backend responds. */
  async startup(): Promise<void> {
    try {
      const sorla = (await this.deviceStore.get(CACHE_KEY)) as SorlaMinimal | undefined;
      if (sorla && !this.sorlaInfo()) this.setCurrent(sorla);
    } catch (error) {
      this.failures.report(error);
    }
  }

  /** Makes it the current Sorla, now and at the next start. */
  async setSorlaSettings(sorla: SorlaMinimal): Promise<void> {
    this.setCurrent(sorla);
    await this.keep(this.sorlaInfo());
    // Announced only after it is stored, because the other tabs restart from the stored Sorla.
    this.tab.announce('sorla', sorla.hash);
  }

  /** Applies saved changes to a Sorla, which may no longer be the current one. */
  async updateSorla(id: string, changes: Partial<SorlaMinimal>): Promise<void> {
    this.store.dispatch(SorlaActions.updateSettings({ payload: { id, changes } }));
    const sorla = this.sorlaInfo();
    if (sorla?.hash === id) await this.keep(sorla);
  }

  async clearCachedSorlaSettings(): Promise<void> {
    await this.keep(undefined);
  }

  async setSorlaImageUrl(logo: string): Promise<void> {
    const sorla = this.sorlaInfo();
    if (sorla) await this.setSorlaSettings({ ...sorla, logo });
  }

  private setCurrent(payload: SorlaMinimal): void {
    this.store.dispatch(SorlaActions.setSorlaCollection({ payload: [payload] }));
    this.store.dispatch(SorlaActions.setCurrentSorla({ payload }));
  }

  private async keep(sorla: SorlaMinimal | undefined): Promise<void> {
    try {
      if (sorla) await this.deviceStore.set(CACHE_KEY, sorla);
      else await this.deviceStore.delete(CACHE_KEY);
    } catch (error) {
      this.failures.report(error);
    }
  }
}
