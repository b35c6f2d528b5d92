/*
 * Lays out a page's icon, heading and optional subtitle in one row. The text block takes up the
 * free width, so projected content such as buttons ends up at the far end of the row. It may also
 * shrink below its content's width, which lets long headings wrap instead of pushing the buttons
 * out.
 */
import { Component, input } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';

/** The heading of a page in Home. Buttons that belong to the page stand inside the element. */
@Component({
  selector: 'sl-page-heading',
  imports: [SlIconComponent],
  template: `
    <span class="badge"><sl-icon [iconName]="icon()" /></span>
    <div>
      <h2 class="header-md">{{ heading() }}</h2>
      @if (subtitle()) {
        <p>{{ subtitle() }}</p>
      }
    </div>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 0.75rem;
    }
    .badge {
      --sl-icon-size: 1.25rem;
      flex: none;
      display: grid;
      place-items: center;
      width: 2.5rem;
      height: 2.5rem;
      border-radius: var(--sl-radius-medium);
      color: var(--sl-color-community);
      background: color-mix(in srgb, var(--sl-color-community) 12%, var(--sl-bg-card));
    }
    div {
      flex: 1;
      min-width: 0;
    }
    h2,
    p {
      margin: 0;
    }
    p {
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
  `,
})
export class SlPageHeadingComponent {
  readonly icon = input.required<string>();
  readonly heading = input.required<string>();
  /**
   * If empty, the paragraph isn't rendered, and the heading alone is centred beside the icon.
   */
  readonly subtitle = input('');
}
