/*
 * Draws a round icon button that announces a menu to assistive technology but opens nothing
 * itself. Clicks bubble from the inner button to the host element, which is where a directive or
 * handler placed on it receives them.
 */
import { Component } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ContentMessages } from '../content-messages.ts';

/** The button for a card's menu. Add `slContentContextMenuClick` or a click handler to it. */
@Component({
  selector: 'sl-ellipsis',
  imports: [SlIconComponent],
  template: `
    <button type="button" aria-haspopup="menu" data-hint [attr.aria-label]="label">
      <sl-icon iconName="sl-more-vert" />
    </button>
  `,
  styles: `
    :host {
      display: inline-flex;
      flex: none;
    }
    button {
      --sl-icon-size: 20px;
      display: grid;
      place-items: center;
      width: 2.75rem;
      height: 2.75rem;
      border-radius: 50%;
      color: var(--sl-card-muted, var(--sl-text-muted));
    }
    button:hover {
      background: color-mix(in srgb, currentColor 12%, transparent);
    }
  `,
})
export class SlEllipsisComponent {
  protected readonly label = ContentMessages.OPTIONS;
}
