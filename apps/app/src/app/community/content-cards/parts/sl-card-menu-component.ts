/*
 * Shows a pin icon if the card is pinned, and an ellipsis button that opens the content's menu.
 * The two are independent: a pinned card without a context shows the pin alone. The host has an
 * automatic left margin, which pushes it to the right end of a flex row such as the byline.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ContentContextMenuClickDirective } from '#app/community/content/components/content-context-menu-directive.ts';
import { SlEllipsisComponent } from '#app/community/content/components/sl-ellipsis-component.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

/** The pin and the menu button of a card. */
@Component({
  selector: 'sl-card-menu',
  imports: [ContentContextMenuClickDirective, SlEllipsisComponent, SlIconComponent],
  template: `
    @if (pinned()) {
      <span class="pinned-icon" role="img" data-hint [attr.aria-label]="messages.PINNED">
        <sl-icon iconName="pin-o" />
      </span>
    }
    @if (context()) {
      <sl-ellipsis
        [slContentContextMenuClick]="{ contentContextHash: context(), contentHash: contentHash() }"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
      align-items: center;
      margin: -0.25rem -0.5rem -0.25rem auto;
    }
    .pinned-icon {
      --sl-icon-size: 20px;
      display: flex;
      color: var(--sl-card-muted, var(--sl-text-muted));
    }
  `,
})
export class SlCardMenuComponent {
  /** Empty in a preview, which has no menu. */
  readonly context = input('');
  /**
   * Handed to the menu together with the context hash. It has no effect while `context` is empty,
   * as the button isn't rendered then.
   */
  readonly contentHash = input('');
  readonly pinned = input(false, { transform: booleanAttribute });

  protected readonly messages = ContentCardsMessages;
}
