import { Component, inject, input } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

/** Shows the points for taking part. Hidden if there are none or the Sorla doesn't use points. */
@Component({
  selector: 'sl-points-banner',
  imports: [SlIconComponent],
  template: `<sl-icon iconName="star" />{{ messages.POINTS(points()) }}`,
  styles: `
    :host(:not([hidden])) {
      --sl-icon-size: 14px;
      display: inline-flex;
      align-items: center;
      gap: 0.25rem;
      padding: 0.25rem 0.625rem;
      border-radius: var(--sl-radius-full);
      background: linear-gradient(var(--sl-tag-yellow-bg) 0 0), var(--sl-bg-card);
      color: var(--sl-tag-yellow);
      font: var(--sl-type-label-sm);
    }
  `,
  host: { '[hidden]': "points() <= 0 || !sorla.getModuleEnabled('trackingEnabled')" },
})
export class SlPointsBannerComponent {
  readonly points = input(0);

  protected readonly messages = ContentCardsMessages;
  protected readonly sorla = inject(SorlaFacade);
}
