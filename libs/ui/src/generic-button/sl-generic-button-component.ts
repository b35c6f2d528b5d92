/*
 * Draws a native button whose look follows from the inputs. The theme selects two CSS variables on
 * the host element, and the other settings become class names on the inner button for the style
 * sheet. Presses arrive through `slPress`, whose `pressed` output is passed on as `onClick`.
 */
import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';

export const GenericButtonColorTheme = {
  BLUE: 'blue',
  NAVY: 'navy',
  PINK: 'pink',
  RED: 'red',
  TEAL: 'teal',
} as const;
/**
 * Typed as plain strings, so that `includes` accepts whatever name a caller passes. The literal
 * types would refuse it.
 */
const themes: readonly string[] = Object.values(GenericButtonColorTheme);

/** A button in the color of the content to which it belongs. */
@Component({
  selector: 'sl-generic-button',
  imports: [SlIconComponent, SlPressComponent],
  template: `
    <button
      [slPress]="id()"
      [class]="classes()"
      [disabled]="isDisabled()"
      [type]="attrType()"
      [attr.form]="attrFormId()"
      (pressed)="onClick.emit()"
    >
      @if (iconLeft(); as icon) {
        <sl-icon [iconName]="icon" />
      }
      <span><ng-content /></span>
      @if (iconRight(); as icon) {
        <sl-icon [iconName]="icon" />
      }
    </button>
  `,
  styleUrl: './sl-generic-button-component.css',
  host: {
    '[class.wide]': 'isWide()',
    '[style.--sl-button-color]': '`var(--sl-btn-${theme()})`',
    '[style.--sl-button-hover-color]': '`var(--sl-btn-${theme()}-hover)`',
  },
})
export class SlGenericButtonComponent {
  readonly variant = input<'primary' | 'clear' | 'pill'>('primary');
  readonly size = input<'small' | 'medium' | 'xlarge'>('medium');
  readonly paddingSize = input<'none' | 'medium' | 'large'>('medium');
  /** An unknown name counts as blue. */
  readonly colorTheme = input<string>(GenericButtonColorTheme.NAVY);
  readonly isRounded = input(true, { transform: booleanAttribute });
  readonly hasRipples = input(true, { transform: booleanAttribute });
  /**
   * Sets a class on the host and on the inner button, since both have to stretch.
   */
  readonly isWide = input(false, { transform: booleanAttribute });
  readonly isDisabled = input(false, { transform: booleanAttribute });
  readonly iconLeft = input<string>();
  readonly iconRight = input<string>();
  /**
   * HTML's own default is `submit`. With `button`, a press inside a form doesn't send it unless
   * the caller asks for that.
   */
  readonly attrType = input<'button' | 'submit'>('button');
  /**
   * The `id` of a form elsewhere on the page to which the button belongs. Without a value the
   * attribute is left out.
   */
  readonly attrFormId = input<string>();
  /** Names the button for analytics and tests. */
  readonly id = input<string>();

  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- `click` is the browser's own
  readonly onClick = output();

  /**
   * The name becomes part of a CSS variable's name, so an unknown one would point to a variable
   * that may not exist. "teal" gives `--sl-btn-teal`, "green" falls back to `--sl-btn-blue`, and a
   * missing input stays navy.
   */
  protected readonly theme = computed(() =>
    themes.includes(this.colorTheme()) ? this.colorTheme() : GenericButtonColorTheme.BLUE,
  );
  /**
   * `primary` and `pill` share the class `filled`. The defaults give "button filled primary medium
   * padding-medium"; the empty entries add just blanks, which a class list ignores.
   */
  protected readonly classes = computed(() =>
    [
      'button',
      this.variant() === 'clear' ? 'text' : 'filled',
      this.variant(),
      this.size(),
      `padding-${this.paddingSize()}`,
      this.isRounded() ? '' : 'square',
      this.hasRipples() ? '' : 'no-ripples',
      this.isWide() ? 'wide' : '',
    ].join(' '),
  );
}
