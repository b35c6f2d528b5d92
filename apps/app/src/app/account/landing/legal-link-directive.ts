import { Directive, computed, inject, input } from '@angular/core';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';

/** A link to one of the legal pages, which opens outside the application. */
@Directive({
  selector: 'a[slLegalLink]',
  exportAs: 'slLegalLink',
  host: { target: '_blank', rel: 'noopener', '[href]': 'url()', '(click)': 'open($event)' },
})
export class LegalLinkDirective {
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly origin = inject(AppConfigService).getValue('app_origin');
  private readonly runtime = inject(AppRuntimeService);

  readonly page = input.required<'privacy-policy' | 'terms-of-service'>({ alias: 'slLegalLink' });
  readonly url = computed(() => `${this.origin}/legal/${this.page()}.html`);

  /** The phone shell has only one view, so the page would replace the application. */
  protected open(event: Event): void {
    if (!this.runtime.isNativeApp()) return;
    event.preventDefault();
    this.linkOpener.open(this.url());
  }
}
