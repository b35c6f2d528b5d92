import { DOCUMENT, DestroyRef, Service, computed, inject, signal } from '@angular/core';
import { DeviceSetting } from '#platform/storage/device-setting.ts';
import { AppConfigService } from './app-config-service.ts';
import type { AppCountry, CountryAppUrlsEntry } from './app-country.ts';

const keptCountry = new DeviceSetting('appCountry');

/**
 * The region whose backend answers all calls. It is kept on the device, so that the user stays in
 * the region that has their account. Defaults to the region of the deployment's own gateway.
 */
@Service()
export class AppCountryService {
  private readonly config = inject(AppConfigService);
  private readonly chosen = signal(keptCountry.get());

  private readonly regions = computed(() => this.config.getValue('countryAppUrls'));
  private readonly region = computed((): CountryAppUrlsEntry | undefined => {
    const gateway = this.config.getValue('slsrvGatewayHost');
    return (
      this.regions().find(({ country }) => country === this.chosen()) ??
      this.regions().find(({ apiUrl }) => apiUrl === gateway) ??
      this.regions()[0]
    );
  });

  readonly appCountry = computed(() => this.region()?.country);
  readonly apiUrl = computed(
    () => this.region()?.apiUrl ?? this.config.getValue('slsrvGatewayHost'),
  );
  /** Each host appears once, also if several regions share it. */
  readonly allApiUrls = computed(() => [...new Set(this.regions().map(({ apiUrl }) => apiUrl))]);
  readonly assetUrlPrefix = computed(
    () => this.region()?.cdnUrl ?? this.config.getValue('assetUrlPrefix'),
  );
  readonly idBucket = computed(() => this.region()?.idBucket ?? this.config.getValue('idBucket'));

  constructor() {
    // Somebody has signed in in another tab, and so chosen its region.
    const { defaultView } = inject(DOCUMENT);
    const follow = () => this.chosen.set(keptCountry.get());
    defaultView?.addEventListener('storage', follow);
    inject(DestroyRef).onDestroy(() => defaultView?.removeEventListener('storage', follow));
  }

  setAppCountry(country: AppCountry): void {
    this.chosen.set(country);
    keptCountry.set(country);
  }

  /**
   * Switches to the region that answered. If it shares the host of the present one, nothing
   * changes.
   */
  setAppCountryFromApiUrl(apiUrl: string): void {
    if (this.apiUrl() === apiUrl) return;
    const region = this.regions().find(one => one.apiUrl === apiUrl);
    if (region) this.setAppCountry(region.country);
  }
}
