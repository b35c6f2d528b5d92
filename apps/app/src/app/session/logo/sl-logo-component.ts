import { Component, inject, input, linkedSignal } from '@angular/core';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

/** The logo of a Sorla, by default the current one. A Sorla without a logo gets the product's. */
@Component({
  selector: 'sl-logo',
  template: `<img [src]="logo() || 'sorla-icon.svg'" alt="" (error)="logo.set('')" />`,
  styles: `
    :host {
      display: block;
      height: 28.5px;
    }
    :host(.large),
    :host-context(.large) {
      height: 56px;
    }
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
  `,
  host: { '[class.custom]': 'logo()' },
})
export class SlLogoComponent {
  private readonly current = inject(SorlaFacade).sorlaInfo;

  readonly sorla = input<SorlaMinimal>();
  protected readonly logo = linkedSignal(() => (this.sorla() ?? this.current())?.logo);
}
