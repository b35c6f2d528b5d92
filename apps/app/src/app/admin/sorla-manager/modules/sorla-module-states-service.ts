import { Service, inject } from '@angular/core';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { FeatureToggles } from '#app/shared/sorla/sorla-draft.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { switchModule } from '#app/shared/sorla/components/module-dependencies.ts';

/** The modules of a new Sorla. */
export const DEFAULT_MODULE_STATES: FeatureToggles = {
  studentIdEnabled: true,
  communityEnabled: true,
  hallPassEnabled: false,
  trackingEnabled: false,
  checkinEnabled: false,
  flexTimeEnabled: false,
  photoGalleryEnabled: false,
  directMessagingEnabled: false,
};

/** Reads and switches the modules of any Sorla. */
@Service()
export class SorlaModuleStatesService {
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);
  private readonly settings = inject(SettingService);

  load(hash: string): Promise<FeatureToggles> {
    return this.sorlaService.getSorlaFeatureToggles(hash);
  }

  save(hash: string, module: ModuleToggleKey, isOn: boolean): Promise<FeatureToggles> {
    // The settings page also switches modules in other ways, and each call saves all switches.
    return this.settings.inOrder(async () => {
      // Reads the switches first, so that changes made elsewhere are kept.
      const featureToggle = { ...(await this.load(hash)), ...switchModule(module, isOn) };
      await this.sorlaService.updateSorlaFeatureToggles(hash, featureToggle);
      await this.sorlaFacade.updateSorla(hash, { featureToggle });
      return featureToggle;
    });
  }
}
