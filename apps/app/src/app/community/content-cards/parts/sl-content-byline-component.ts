import { Component, booleanAttribute, computed, input } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar';
import { SlIconComponent } from '#ui/icon';
import { SlPersonMinimalComponent } from '#ui/person';
import { RelativeTimePipe } from '#ui/time';
import {
  ContentContextMenuClickDirective,
  SlEllipsisComponent,
} from '#app/community/content/components';
import type { CardView } from '../card-view.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

/** Who posted and when, the pin, and the button for the content's menu. */
@Component({
  selector: 'sl-content-byline',
  imports: [
    ContentContextMenuClickDirective,
    RelativeTimePipe,
    SlAvatarComponent,
    SlEllipsisComponent,
    SlIconComponent,
    SlPersonMinimalComponent,
  ],
  template: `
    @if (content().authorPersonView; as author) {
      @if (author.profileImageUrl) {
        <sl-avatar
          class="author-avatar"
          borderless
          [src]="author.profileImageUrl"
          [color]="author.badgeIconColor"
          [personHash]="author.personHash"
        />
      }
      <div>
        <sl-person-minimal [person]="author" />
        <small>{{ content().timestamp | relativeTime }}</small>
      </div>
    }
    <span class="end">
      @if (pinned()) {
        <span class="pinned-icon" role="img" data-hint [attr.aria-label]="messages.PINNED">
          <sl-icon iconName="pin-o" />
        </span>
      }
      @if (context()) {
        <sl-ellipsis [slContentContextMenuClick]="link()" />
      }
    </span>
  `,
  styles: `
    :host {
      --sl-avatar-size: 2.375rem;
      display: flex;
      align-items: center;
      gap: 0.625rem;
    }
    :host(.archived-true) sl-avatar {
      opacity: 0.5;
    }
    div {
      min-width: 0;
      line-height: 1.125rem;
    }
    small,
    .pinned-icon {
      --sl-icon-size: 20px;
      display: block;
      font: var(--sl-type-body-xs);
      color: var(--sl-card-muted, var(--sl-text-muted));
    }
    .end {
      display: flex;
      align-items: center;
      margin: -0.25rem -0.5rem -0.25rem auto;
    }
  `,
  host: { '[class.archived-true]': 'content().authorPersonView?.archived' },
})
export class SlContentBylineComponent {
  readonly content = input.required<CardView>();
  /** Empty in a preview, which has no menu. */
  readonly context = input('');
  /** For views that do not carry it. */
  readonly contentHash = input('');
  readonly pinned = input(false, { transform: booleanAttribute });

  protected readonly messages = ContentCardsMessages;
  protected readonly link = computed(() => ({
    contentContextHash: this.context(),
    contentHash: this.content().contentHash ?? this.contentHash(),
  }));
}
