/*
 * Draws a like button whose state comes from the like service rather than from the component. The
 * parent passes the values that were loaded, and the service works out from them and the context
 * what to show now. A tap goes to the same service, so the text, icon and pressed state follow
 * through signals. Only the animation flag is kept here.
 */
import { Component, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { ContentMessages as messages } from '../content-messages.ts';
import { LikeService } from '../like-service.ts';
import { swallow } from './content-link-value.ts';
import { numberize } from '../numberize.ts';

/** The like button of a card or a comment. All buttons for the same content share their state. */
@Component({
  selector: 'sl-like',
  imports: [SlIconComponent],
  template: `
    <button
      type="button"
      [class.liked]="isLiked()"
      [class.clicked]="isAnimating()"
      [disabled]="!isEnabled()"
      [attr.aria-pressed]="hidecount() ? null : isLiked()"
      (click)="like($event)"
      (animationend)="isAnimating.set(false)"
    >
      @if (!hideicon()) {
        <sl-icon [iconName]="isLiked() ? 'like-active' : 'like'" />
      }
      @if (word()) {
        <span>{{ hidecount() ? '' : countText() }} {{ word() }}</span>
      } @else {
        <span aria-hidden="true">{{ countText() }}</span>
        <span class="visually-hidden">{{ label() }}</span>
      }
    </button>
  `,
  styleUrl: './sl-like-component.css',
  host: { class: 'sl-cancel-content-link sl-cancel-swipe-stack-tap' },
})
export class SlLikeComponent {
  private readonly likes = inject(LikeService);
  private readonly permissions = inject(PermissionsService);

  /** Empty in a preview, where the button does nothing. */
  readonly context = input('');
  /** The loaded values of `likeCount` and `hasLiked`. The user's later taps are applied to them. */
  readonly count = input(0);
  readonly liked = input(false);
  readonly showtext = input(false, { transform: booleanAttribute });
  readonly hideicon = input(false, { transform: booleanAttribute });
  readonly hidecount = input(false, { transform: booleanAttribute });

  protected readonly isAnimating = signal(false);
  /**
   * Needs both a context and the permission to like. The button is otherwise disabled but still
   * shows its count.
   */
  protected readonly isEnabled = computed(
    () => !!this.context() && this.permissions.hasPermission(Permission.CONTENT_LIKES_LIKE),
  );
  protected readonly isLiked = computed(() => this.likes.isLiked(this.context(), this.liked()));
  private readonly shownCount = computed(() =>
    this.likes.likeCount(this.context(), this.count(), this.liked()),
  );
  protected readonly countText = computed(() => numberize(this.shownCount()));
  protected readonly label = computed(() => messages.LIKE_LABEL(this.countText()));
  /**
   * With `hidecount` and a context, the word names what a tap will do, so it changes with the
   * state. With `showtext` it is a noun for the count: 1 takes LIKE, while 0 and 2 take LIKES. An
   * empty word makes the template show the count alone, with a hidden label for screen readers.
   */
  protected readonly word = computed(() => {
    if (this.hidecount() && this.context()) return this.isLiked() ? messages.UNLIKE : messages.LIKE;
    if (!this.showtext()) return '';
    return this.shownCount() === 1 ? messages.LIKE : messages.LIKES;
  });

  protected like(event: Event): void {
    // Keeps the click from bubbling on to handlers of the surrounding card.
    swallow(event);
    // Set on every tap, whether it likes or unlikes. The template clears it when the animation
    // ends, so that the class can be added again at the next tap.
    this.isAnimating.set(true);
    void this.likes.toggleLike(this.context(), this.liked());
  }
}
