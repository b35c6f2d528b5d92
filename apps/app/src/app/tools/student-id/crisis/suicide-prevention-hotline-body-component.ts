import { Component, computed, inject, resource } from '@angular/core';
import { ensureUrlScheme } from '#domain/url/ensure-url-scheme.ts';
import { parseUrl } from '#domain/url/parse-url.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { QrCodeService } from '#app/shared/qr-code/qr-code-service.ts';
import { ViewIdService } from '../view-id-service.ts';
import { crisisLines } from './crisis-lines.ts';
import { CrisisResourceMessages } from './crisis-resource-messages.ts';

/** The back of the card. On screen it shows lines to call, on paper a summary. */
@Component({
  selector: 'sl-suicide-prevention-hotline-body',
  imports: [SlBtnComponent],
  templateUrl: './suicide-prevention-hotline-body-component.html',
  styleUrl: './suicide-prevention-hotline-body-component.css',
  host: { class: 'id-card-page' },
})
export class SuicidePreventionHotlineBodyComponent {
  private readonly config = inject(AppConfigService);
  private readonly qrCodes = inject(QrCodeService);

  protected readonly messages = CrisisResourceMessages;
  protected readonly settings = inject(ViewIdService).viewIdSettings;
  protected readonly lines = computed(() => crisisLines(this.config.getValue('crisisUrls')));

  protected readonly resourceUrl = computed(() =>
    this.settings().idMentalHealthResourcesUrl.trim(),
  );
  /** The text was typed by somebody, so it becomes a link only if it is a web address. */
  protected readonly resourceLink = computed(() => {
    const url = ensureUrlScheme(this.resourceUrl());
    return /^https?:/i.test(url) && parseUrl(url) ? url : '';
  });
  protected readonly qrCode = resource({
    params: this.resourceUrl,
    loader: ({ params }) => this.qrCodes.createWebsiteUrlQrCode(params),
  });
}
