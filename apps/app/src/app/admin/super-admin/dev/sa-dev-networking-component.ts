/*
 * Shows which region, backend and asset host the app currently uses, followed by the backends of
 * all regions. The hosts are tracked by their own text, so each should occur only once.
 */
import { Component, inject } from '@angular/core';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { DevMessages } from './dev-messages.ts';

@Component({
  selector: 'sl-sa-dev-networking',
  template: `
    <dl>
      <dt>{{ messages.REGION }}</dt>
      <dd>{{ country.appCountry() }}</dd>
      <dt>{{ messages.HOST }}</dt>
      <dd>{{ country.apiUrl() }}</dd>
      <dt>{{ messages.ASSET_HOST }}</dt>
      <dd>{{ country.assetUrlPrefix() }}</dd>
      <dt>{{ messages.ALL_HOSTS }}</dt>
      @for (host of country.allApiUrls(); track host) {
        <dd>{{ host }}</dd>
      }
    </dl>
  `,
  styles: `
    dt {
      margin-top: 1rem;
      font: var(--sl-type-label-md);
    }
    dd {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export default class SaDevNetworkingComponent {
  /**
   * The template calls the service directly, so this page keeps no copy that could become
   * outdated.
   */
  protected readonly country = inject(AppCountryService);
  protected readonly messages = DevMessages;
}
