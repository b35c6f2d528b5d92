/*
 * Draws one link as a card and fills in the site's title, publisher and logo once they arrive. A
 * change of href starts a new load through UrlMetadataService, and the template reads the outcome
 * from computed signals, so a pending or failed load leaves just the address. When the details say
 * hidden, the host gets the hidden attribute, and the :host(:not([hidden])) rule keeps display:
 * block from overriding it.
 */
import { Component, computed, inject, input, resource, signal } from '@angular/core';
import { parseUrl } from '#domain/url/parse-url.ts';
import { UrlMetadataService } from '../url-metadata-service.ts';

export const isWebAddress = (url: string): boolean => /^https?:\/\//.test(url);

/**
 * The preview of a link. It shows only the address until the site's details have loaded, or if they
 * can't be loaded.
 */
@Component({
  selector: 'sl-link-detail',
  template: `
    <a target="_blank" rel="noopener noreferrer" [href]="href()">
      @if (logo(); as logo) {
        <img alt="" referrerpolicy="no-referrer" [src]="logo" (error)="hasNoLogo.set(true)" />
      }
      <span>
        @if (site()?.publisher; as publisher) {
          <small>{{ publisher }}</small>
        }
        @if (site()?.title; as title) {
          <strong>{{ title }}</strong>
        }
        <small>{{ href() }}</small>
      </span>
    </a>
  `,
  styles: `
    :host(:not([hidden])) {
      display: block;
      margin-block: 0.5rem;
    }
    a {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      padding: 0.625rem 0.875rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      color: inherit;
      text-decoration: none;
    }
    a:hover {
      background: color-mix(in srgb, currentColor 5%, transparent);
    }
    img {
      flex: none;
      width: 2rem;
      height: 2rem;
      object-fit: contain;
    }
    span {
      display: grid;
    }
    strong {
      font: var(--sl-type-label-md);
    }
    small {
      overflow: hidden;
      font: var(--sl-type-body-xs);
      color: var(--sl-card-muted, var(--sl-text-muted));
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  host: { '[hidden]': 'site()?.hidden' },
})
export class SlLinkDetailComponent {
  private readonly urls = inject(UrlMetadataService);

  readonly href = input.required<string>();

  private readonly loaded = resource({
    params: this.href,
    loader: ({ params }) => this.urls.get(params),
  });
  /**
   * The hasValue() check has to come first, because reading value() of a resource that failed
   * throws, which would break the template instead of leaving the plain address.
   */
  protected readonly site = computed(() => (this.loaded.hasValue() ? this.loaded.value() : null));
  /**
   * Set by the image's error event. It makes logo undefined, which takes the broken image out of
   * the card.
   */
  protected readonly hasNoLogo = signal(false);
  protected readonly logo = computed(() => {
    const { logo } = this.site() ?? {};
    if (!logo || this.hasNoLogo()) return undefined;
    // The logo is parsed against the page's base URI and then has to pass the web address check,
    // so a data: address, for example, shows no image.
    const href = parseUrl(logo, document.baseURI)?.href;
    return href && isWebAddress(href) ? href : undefined;
  });
}
