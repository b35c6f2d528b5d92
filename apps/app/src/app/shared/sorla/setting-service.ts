import { Service, inject } from '@angular/core';
import type { SorlaSettingKey } from '#domain/setting';
import type { ModuleToggleKey } from '#domain/sorla';
import { SorlaFacade } from '#app/session';
import { SorlaService } from './sorla-service.ts';

/** Changes the settings and modules of the current Sorla. What is refused rejects and changes nothing. */
@Service()
export class SettingService {
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  /** Ends with the change before: one that overtook it would be undone by it. */
  private lastChange: Promise<unknown> = Promise.resolve();

  updateSetting(name: SorlaSettingKey, value: unknown): Promise<void> {
    return this.change(async hash => {
      await this.sorlaService.updateUserSorlaSettings(name, JSON.stringify(value));
      const sorla = this.sorlaFacade.allSorlas().find(one => one.hash === hash);
      return { settings: { ...sorla?.settings, [name]: value } };
    });
  }

  /** All switches travel together, so those that colleagues have changed meanwhile are asked for first. */
  updateFeatureToggle(switches: Partial<Record<ModuleToggleKey, boolean>>): Promise<void> {
    return this.change(async hash => {
      const current = await this.sorlaService.getSorlaFeatureToggles(hash);
      const featureToggle = { ...current, ...switches };
      await this.sorlaService.updateUserSorlaFeatureToggles(featureToggle);
      return { featureToggle };
    });
  }

  private async change(
    save: (sorlaHash: string) => Promise<Parameters<SorlaFacade['updateSorla']>[1]>,
  ): Promise<void> {
    const hash = this.sorlaFacade.sorlaInfo()!.hash;
    const change = this.lastChange.then(async () => {
      await this.sorlaFacade.updateSorla(hash, await save(hash));
    });
    this.lastChange = change.catch(() => undefined);
    await change;
  }
}
