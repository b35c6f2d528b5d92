import { inject } from '@angular/core';
import { AppCountryService } from '#app/core/config/app-country-service.ts';

/** Loads pictures from the host of the present region, unless the phone shell has named another. */
export function followAssetHost(): void {
  if (globalThis.SORLA_ASSET_URL_PREFIX) return;
  const get = inject(AppCountryService).assetUrlPrefix;
  Object.defineProperty(globalThis, 'SORLA_ASSET_URL_PREFIX', { get, configurable: true });
}
