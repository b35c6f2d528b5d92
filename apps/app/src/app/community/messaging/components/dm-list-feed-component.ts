/*
 * Shows conversations in a virtual feed and passes on the one that is opened. Each row after the
 * first has a line above it, as index 0 is falsy and gets no "below" class. A conversation without
 * a last message date counts as read, whatever its readStatus says.
 */
import { Component, input, output } from '@angular/core';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from '#ui/list/sl-virtual-feed-component.ts';
import { toListSource } from '#ui/list/to-list-source.ts';
import type { Conversation } from '../conversation.ts';
import { ConversationPreviewComponent } from '../list/conversation-preview-component.ts';

/** Conversations as the rows of one card. */
@Component({
  selector: 'sl-dm-list-feed',
  imports: [ConversationPreviewComponent, SlStreamItemDirective, SlVirtualFeedComponent],
  template: `
    <sl-virtual-feed [source]="source">
      <ng-template [slStreamItem]="source" let-conversation let-index="itemIndex">
        <sl-conversation-preview
          [class.below]="index"
          [data]="conversation"
          [readStatus]="conversation.readStatus || !conversation.lastMessageDate"
          (opened)="clickConversationPreview.emit($event)"
        />
      </ng-template>
    </sl-virtual-feed>
  `,
  styles: `
    :host {
      --feed-item-margin-vert: 0;
      display: block;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      overflow: clip;
    }
    .below {
      border-top: 1px solid var(--sl-border);
    }
  `,
})
export class DmListFeedComponent {
  readonly conversations = input.required<readonly Conversation[]>();
  readonly clickConversationPreview = output<Conversation>();

  /**
   * Receives the input signal itself, not its value: a required input can't be read yet while the
   * fields are initialized. The id, turned into a string, is the key of a row.
   */
  protected readonly source = toListSource(this.conversations, ({ id }) => `${id}`);
}
