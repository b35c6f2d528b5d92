/*
 * Lays out the avatar, name and relative time of an author in one row, followed by the card's
 * menu. All data comes from the view in `content`, while the context, the pin and a fallback
 * content hash come from the parent and go on to `sl-card-menu`. If the author is archived, the
 * host gets a class that fades the avatar.
 */
import { Component, booleanAttribute, input } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import type { CardView } from '../card-view.ts';
import { SlCardMenuComponent } from './sl-card-menu-component.ts';

/** The author and the time of a content, with its pin and its menu button. */
@Component({
  selector: 'sl-content-byline',
  imports: [RelativeTimePipe, SlAvatarComponent, SlCardMenuComponent, SlPersonMinimalComponent],
  template: `
    @if (content().authorPersonView; as author) {
      @if (author.profileImageUrl) {
        <sl-avatar
          class="author-avatar"
          borderless
          [src]="author.profileImageUrl"
          [name]="author.displayName"
          [color]="author.badgeIconColor"
          [personHash]="author.personHash"
        />
      }
      <div>
        <sl-person-minimal [person]="author" />
        <small>{{ content().timestamp | relativeTime }}</small>
      </div>
    }
    <sl-card-menu
      [context]="context()"
      [contentHash]="content().contentHash ?? contentHash()"
      [pinned]="pinned()"
    />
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
    small {
      display: block;
      font: var(--sl-type-body-xs);
      color: var(--sl-card-muted, var(--sl-text-muted));
    }
  `,
  host: { '[class.archived-true]': 'content().authorPersonView?.archived' },
})
export class SlContentBylineComponent {
  /**
   * The time is inside the author's block, so a view without `authorPersonView` shows neither name
   * nor time, only the menu. A missing `profileImageUrl` drops just the avatar.
   */
  readonly content = input.required<CardView>();
  /** Empty in a preview, which has no menu. */
  readonly context = input('');
  /** For views that don't contain the content hash. */
  readonly contentHash = input('');
  /**
   * The bare attribute counts as true, so a parent can write `pinned` without a value.
   */
  readonly pinned = input(false, { transform: booleanAttribute });
}
