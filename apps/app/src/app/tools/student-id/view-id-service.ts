/*
 * Gathers the settings into one object, renaming each key to the field that ID_SETTING_FIELDS
 * gives for it, and fills in a missing name or logo from the Sorla itself.
 */
import { Service, computed, inject } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ID_SETTING_FIELDS, type ViewIdSettings } from './view-id-settings.ts';

/** The settings for the look of the current Sorla's ID cards. */
@Service()
export class ViewIdService {
  private readonly sorla = inject(SorlaFacade);

  readonly viewIdSettings = computed((): ViewIdSettings => {
    const keys = Object.keys(ID_SETTING_FIELDS) as (keyof typeof ID_SETTING_FIELDS)[];
    const settings = Object.fromEntries(
      keys.map(key => [ID_SETTING_FIELDS[key], this.sorla.getSetting(key)]),
    ) as ViewIdSettings;
    const { name = '', logo = '' } = this.sorla.sorlaInfo() ?? {};
    // The fallbacks have to follow the spread to take effect, and they also replace an empty
    // string.
    return {
      ...settings,
      idSchoolName: settings.idSchoolName || name,
      idLogoAssetPath: settings.idLogoAssetPath || logo,
    };
  });
}
