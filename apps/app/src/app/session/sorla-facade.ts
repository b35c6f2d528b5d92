import { Service, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { Permission } from '#domain/role/permission.ts';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { type SorlaSettingValue, settingOf } from '#domain/setting/sorla-settings.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { PermissionsService } from './permissions-service.ts';
import { SorlaActions, sorlaFeature } from './sorla-store.ts';

const CACHE_KEY = 'cachedSorla';
interface CachedSorla extends SorlaMinimal {
  readonly hasOthers?: boolean;
}

/** The school in which the signed-in person works, and the others that they belong to. */
@Service()
export class SorlaFacade {
  private readonly store = inject(Store);
  private readonly deviceStore = inject(KeyValueStore);
  private readonly tab = inject(TabSession);
  private readonly failures = inject(FailureService);
  private readonly permissions = inject(PermissionsService);
  /** Whether the person belongs to several Sorlas. True until that is known. */
  private hasOthers = true;

  readonly sorlaInfo = this.store.selectSignal(sorlaFeature.selectCurrentSorla);
  readonly allSorlas = this.store.selectSignal(sorlaFeature.selectAllSorlas);

  getSetting<Key extends SorlaSettingKey>(name: Key): SorlaSettingValue<Key> {
    return settingOf(this.sorlaInfo()?.settings, name);
  }

  getModuleEnabled(key: ModuleToggleKey): boolean {
    return this.sorlaInfo()?.featureToggle?.[key] ?? false;
  }

  /** Whether the person may have opened another Sorla in another tab or on another device. */
  mayHaveOthers(): boolean {
    return this.hasOthers || this.permissions.hasPermission(Permission.SUPERADMIN);
  }

  /** Call this with all Sorlas to which the person belongs. */
  setOwnSorlas(payload: readonly SorlaMinimal[]): void {
    this.hasOthers = payload.length > 1;
    this.store.dispatch(SorlaActions.setSorlaCollection({ payload }));
  }

  /** Adds the person's other Sorlas, with name and logo only. */
  fetchAllSorlas(): void {
    this.store.dispatch(SorlaActions.getAllSorlas());
  }

  /** Shows the Sorla of the last visit until the backend responds. */
  async startup(): Promise<void> {
    try {
      const cached = (await this.deviceStore.get(CACHE_KEY)) as CachedSorla | undefined;
      // Another tab may have left this Sorla, or was closed while changing it.
      if (!cached || cached.hash !== this.tab.shownSorla() || this.sorlaInfo()) return;
      const { hasOthers = true, ...sorla } = cached;
      this.hasOthers = hasOthers;
      this.setCurrent(sorla);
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
      const { hasOthers } = this;
      if (sorla)
        await this.deviceStore.set(CACHE_KEY, { ...sorla, hasOthers } satisfies CachedSorla);
      else await this.deviceStore.delete(CACHE_KEY);
    } catch (error) {
      this.failures.report(error);
    }
  }
}
