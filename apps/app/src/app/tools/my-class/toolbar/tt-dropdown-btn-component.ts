/*
 * Renders a button with an icon, puts its inputs into the attributes and passes a press on as an
 * output. It doesn't open a menu itself: the parent reacts to `pressed` and reports the result
 * back through `expanded`.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';

/** A small button of the toolbar. Most open a menu and have a caret. */
@Component({
  selector: 'sl-tt-dropdown-btn',
  imports: [SlIconComponent, SlPressComponent],
  template: `
    <button
      type="button"
      [slPress]="id()"
      [attr.aria-label]="label()"
      [attr.aria-expanded]="dropdown() ? expanded() : null"
      [attr.data-hint]="tooltip() ?? label()"
      (pressed)="pressed.emit()"
    >
      <sl-icon [iconName]="icon()" />
      @if (dropdown()) {
        <sl-icon class="caret" iconName="sl-chevron-down" />
      }
    </button>
  `,
  styles: `
    button {
      --sl-icon-size: 20px;
      display: flex;
      align-items: center;
      justify-content: center;
      gap: 1px;
      min-width: 2.25rem;
      height: 2rem;
      padding: 0 0.375rem;
      border-radius: var(--sl-radius-medium);
      color: var(--sl-text-muted);
    }
    .caret {
      --sl-icon-size: 11px;
    }
    button:hover,
    [aria-expanded='true'] {
      background: var(--sl-bg-selected);
      color: var(--sl-primary);
    }
    @media (width < 960px), (pointer: coarse) {
      button {
        min-width: 2.75rem;
        height: 2.5rem;
      }
    }
  `,
})
export class TtDropdownBtnComponent {
  readonly icon = input.required<string>();
  readonly label = input.required<string>();
  /**
   * The label is the hint if this is undefined. An empty string is kept, since `??` replaces only
   * null and undefined.
   */
  readonly tooltip = input<string>();
  /**
   * On by default. Turning it off removes the caret and the whole `aria-expanded` attribute, so
   * that a plain button isn't announced as one that expands.
   */
  readonly dropdown = input(true, { transform: booleanAttribute });
  /** Whether its menu is open. */
  readonly expanded = input(false, { transform: booleanAttribute });
  /** Names the button for analytics and tests. */
  readonly id = input<string>();
  readonly pressed = output();
}
