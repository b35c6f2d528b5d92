import { Service, inject } from '@angular/core';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { SorlaFormMessages } from './sorla-form-messages.ts';
import { type SorlaFormValue, findSorlaChanges, toNewSorla } from './sorla-form-value.ts';

/** Saves the input of the Sorla editor. */
@Service()
export class SorlaFormService {
  private readonly failures = inject(FailureService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaService = inject(SorlaService);

  async create(value: SorlaFormValue): Promise<void> {
    const hash = (await this.sorlaService.createSorlas(toNewSorla(value))).hash?.value;
    if (!hash || !value.logo) return;
    // The Sorla already exists. If this rejected, the form would stay open and could create a
    // second one.
    const applyLogo = (): Promise<unknown> =>
      this.saveLogo(hash, value.logo).catch((error: unknown) =>
        this.failures.show(SorlaFormMessages.LOGO_ERROR, error, applyLogo),
      );
    await applyLogo();
  }

  /** Resolves to whether there were any changes. */
  async update(hash: string, initial: SorlaFormValue, value: SorlaFormValue): Promise<boolean> {
    const changes = findSorlaChanges(initial, value);
    const hasChanges = Object.keys(changes).length > 0;
    if (hasChanges) {
      await this.sorlaService.updateSorla(hash, changes);
      await this.sorlaFacade.updateSorla(hash, {
        name: value.name.trim(),
        sorlaType: value.sorlaType,
      });
    }
    if (value.logo) await this.saveLogo(hash, value.logo);
    return hasChanges || !!value.logo;
  }

  private async saveLogo(hash: string, asset: string): Promise<void> {
    const { sorlaImageInfo } = await this.sorlaService.updateSorlaImage(hash, asset);
    await this.sorlaFacade.updateSorla(hash, { logo: getImageUrl(sorlaImageInfo) });
  }
}
