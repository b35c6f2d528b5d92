import { Component, booleanAttribute, computed, input, linkedSignal } from '@angular/core';
import { initialsOf } from '#domain/person/initials-of.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/**
 * A person's picture, or their initials if there is none, in the size of `--sl-avatar-size`.
 * Projected content replaces both.
 */
@Component({
  selector: 'sl-avatar',
  imports: [SlIconComponent],
  template: `
    <ng-content>
      @if (picture()) {
        <img [src]="picture()" alt="" (error)="picture.set('')" />
      } @else if (initials()) {
        <span aria-hidden="true">{{ initials() }}</span>
      } @else {
        <sl-icon iconName="sl-person" />
      }
    </ng-content>
  `,
  styleUrl: './sl-avatar-component.css',
  host: {
    '[class.ring]': 'color() && !borderless()',
    '[class.square]': 'square()',
    '[class.borderless]': 'borderless()',
    '[class.overflow]': 'overflow()',
    '[class.sl-cancel-content-link]': 'personHash()',
    '[style.--ring]': 'color()',
  },
})
export class SlAvatarComponent {
  readonly src = input<string>();
  /** Whose initials to show where there is no picture. */
  readonly name = input<string>();
  /** Draws a ring, usually in the colour of the person's role. */
  readonly color = input<string>();
  readonly square = input(false, { transform: booleanAttribute });
  readonly borderless = input(false, { transform: booleanAttribute });
  /** Lets projected content reach beyond the avatar. */
  readonly overflow = input(false, { transform: booleanAttribute });
  /**
   * The person in the picture. If it is set, a press on the avatar doesn't open the content around
   * it.
   */
  readonly personHash = input<string>();

  protected readonly picture = linkedSignal(this.src);
  protected readonly initials = computed(() => initialsOf(this.name() ?? ''));
}
