import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';

/** A chip for a filter or an option. */
@Component({
  selector: 'sl-chip',
  imports: [SlIconComponent, SlPressComponent],
  template: `
    <button
      type="button"
      [slPress]="id()"
      [class]="size()"
      [class.has-sub]="subTitle()"
      [class.active]="active()"
      [attr.aria-label]="label()"
      [attr.aria-pressed]="active()"
      [disabled]="disabled()"
      (pressed)="pressed.emit()"
    >
      @if (iconLeft(); as icon) {
        <sl-icon [iconName]="icon" />
      }
      <span>
        <ng-content />
        @if (subTitle()) {
          <small>{{ subTitle() }}</small>
        }
      </span>
      @if (iconRight(); as icon) {
        <sl-icon [iconName]="icon" />
      }
    </button>
  `,
  styleUrl: './sl-chip-component.css',
})
export class SlChipComponent {
  readonly size = input<'small' | 'medium' | 'large'>('medium');
  readonly active = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly showCheckmark = input(true, { transform: booleanAttribute });
  readonly subTitle = input<string>();
  readonly icon = input<string>();
  /** Use "close-thin" for chips that are removed by a press. */
  readonly iconRight = input<string>();
  /** The accessible name, if the text isn't clear enough. */
  readonly label = input<string>();
  /** Names the chip for analytics and tests. */
  readonly id = input<string>();

  readonly pressed = output();

  protected readonly iconLeft = computed(
    () => this.icon() ?? (this.active() && this.showCheckmark() ? 'check' : undefined),
  );
}
