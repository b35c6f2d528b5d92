/*
 * Draws both the plain icon and its "-active" counterpart and lets CSS show one of them.
 * `:host-context(.active)` matches the class on the host or an ancestor, so no input switches the
 * icon. The color goes through `legacyColorToken` into the variable `--sl-button-color` on the
 * host.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';
import { type LegacyColor, legacyColorToken } from './legacy-color.ts';

/**
 * The icon button of the older screens. Inside an element with the class "active", it shows the
 * filled version of the icon.
 */
@Component({
  selector: 'sl-button-icon',
  imports: [SlIconComponent, SlPressComponent],
  template: `
    <button
      slPress
      type="button"
      class="button medium text icon"
      data-hint=""
      [attr.aria-label]="label()"
      [disabled]="disabled()"
    >
      <sl-icon class="default-icon" [iconName]="icon()" [icon-namespace]="iconNamespace()" />
      <sl-icon
        class="active-icon"
        [iconName]="icon() + '-active'"
        [icon-namespace]="iconNamespace()"
      />
      <ng-content />
    </button>
  `,
  styles: `
    :host {
      display: inline-block;
      vertical-align: middle;
    }
    .active-icon,
    :host-context(.active) .default-icon {
      display: none;
    }
    :host-context(.active) .active-icon {
      display: inline-flex;
    }
  `,
  host: { '[style.--sl-button-color]': 'token() && `var(--sl-color-${token()})`' },
})
export class SlButtonIconComponent {
  /**
   * The name "star" also requests "star-active", so both must exist in the namespace.
   */
  readonly icon = input.required<string>();
  readonly iconNamespace = input<string>();
  /** The accessible name. */
  readonly label = input.required<string>();
  /**
   * With "primary" or "gradient" the token is undefined, and the host sets no color variable.
   */
  readonly color = input<LegacyColor>('primary');
  readonly disabled = input(false, { transform: booleanAttribute });

  /**
   * For example, "warn" becomes "error", and the host gets `var(--sl-color-error)`.
   */
  protected readonly token = computed(() => legacyColorToken(this.color()));
}
