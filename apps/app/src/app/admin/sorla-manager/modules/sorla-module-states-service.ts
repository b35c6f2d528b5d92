import { Service, inject } from '@angular/core';
import type { ModuleToggleKey } from '#domain/sorla';
import { SorlaFacade } from '#app/session';
import { type FeatureToggles, SorlaService, switchModule } from '#app/shared/sorla';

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

  load(hash: string): Promise<FeatureToggles> {
    return this.sorlaService.getSorlaFeatureToggles(hash);
  }

  /** The call saves all switches, so they are read first to keep what was changed elsewhere. */
  async save(hash: string, module: ModuleToggleKey, isOn: boolean): Promise<FeatureToggles> {
    const featureToggle = { ...(await this.load(hash)), ...switchModule(module, isOn) };
    await this.sorlaService.updateSorlaFeatureToggles(hash, featureToggle);
    await this.sorlaFacade.updateSorla(hash, { featureToggle });
    return featureToggle;
  }
}
