import { Component, computed, inject, input } from '@angular/core';
import { type ImageReference, getImageUrl } from '#ui/asset/image-url.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

const PLACES = ['start', 'center', 'end'];

/**
 * The content's own logo or that of the Sorla, at one of nine positions on its positioned parent.
 */
@Component({
  selector: 'sl-logo-anchored',
  template: `
    @if (url(); as url) {
      <img alt="" [src]="url" />
    }
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0.75rem;
      z-index: 1;
      display: grid;
      pointer-events: none;
    }
    img {
      width: clamp(2rem, 10%, 4rem);
      aspect-ratio: 1;
      border-radius: var(--sl-radius-medium);
      object-fit: contain;
    }
  `,
  host: { '[style.place-items]': 'place()' },
})
export class SlLogoAnchoredComponent {
  private readonly sorla = inject(SorlaFacade);

  /** The positions are counted row by row, from 0 at the top left. */
  readonly anchor = input(0);
  readonly customLogo = input<ImageReference>();

  protected readonly url = computed(() =>
    getImageUrl(this.customLogo() ?? this.sorla.sorlaInfo()?.logo ?? '', 'raw'),
  );
  protected readonly place = computed(
    () => `${PLACES[Math.floor(this.anchor() / 3)]} ${PLACES[this.anchor() % 3]}`,
  );
}
