import { Component, booleanAttribute, input, linkedSignal } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/**
 * A person's picture, as large as `--sl-avatar-size` says. What stands in the element, such as initials, is
 * shown in place of the picture.
 */
@Component({
  selector: 'sl-avatar',
  imports: [SlIconComponent],
  template: `
    <ng-content>
      @if (picture()) {
        <img [src]="picture()" alt="" (error)="picture.set('')" />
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
  /** Draws a ring, usually in the colour of the person's role. */
  readonly color = input<string>();
  readonly square = input(false, { transform: booleanAttribute });
  readonly borderless = input(false, { transform: booleanAttribute });
  /** What stands in the element may reach outside. */
  readonly overflow = input(false, { transform: booleanAttribute });
  /** A press on a person doesn't open the content around them. */
  readonly personHash = input<string>();

  protected readonly picture = linkedSignal(this.src);
}
