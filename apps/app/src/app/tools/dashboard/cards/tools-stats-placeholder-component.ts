import { Component, input } from '@angular/core';
import { SlPlaceholderCardComponent } from '#ui/skeleton/sl-placeholder-card-component.ts';
import { SlPlaceholderSkeletonComponent } from '#ui/skeleton/sl-placeholder-skeleton-component.ts';

/** A placeholder for a row of figures while they load. */
@Component({
  selector: 'sl-tools-stats-placeholder',
  imports: [SlPlaceholderCardComponent, SlPlaceholderSkeletonComponent],
  template: `
    @for (place of [].constructor(quantity()); track $index) {
      <sl-placeholder-card><sl-placeholder-skeleton height="56" /></sl-placeholder-card>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    /* As high as the tiles, so that the page below them doesn't move. */
    sl-placeholder-card {
      height: 5.75rem;
    }
    @media (width < 960px) {
      sl-placeholder-card {
        height: 5.375rem;
      }
    }
  `,
})
export class ToolsStatsPlaceholderComponent {
  readonly quantity = input.required<number>();
}
