/*
 * Shows an assignable item as a toggle button and reports presses to the parent. The tile keeps no
 * selection of its own, so the parent has to update `selected` after `pressed`.
 */
import { Component, booleanAttribute, input, output } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';

export interface AssignerTile {
  readonly name: string;
  readonly icon?: string | undefined;
  /**
   * Has an effect only together with `icon`, as does `color`.
   */
  readonly iconNamespace?: string | undefined;
  /** A CSS color for the icon. */
  readonly color?: string | undefined;
  /**
   * Blocks the button but not the tooltip, which is rendered next to it.
   */
  readonly disabled?: boolean | undefined;
  readonly tooltip?: string | undefined;
}

/** One of the items that can be assigned. */
@Component({
  selector: 'sl-sa-tile',
  imports: [SlIconComponent, SlPressComponent, SlTooltipComponent],
  template: `
    <button
      type="button"
      slPress
      [attr.aria-pressed]="selected()"
      [disabled]="tile().disabled"
      (pressed)="pressed.emit(tile())"
    >
      <span class="dot"></span>
      @if (tile().icon; as icon) {
        <sl-icon
          [iconName]="icon"
          [icon-namespace]="tile().iconNamespace"
          [iconColor]="tile().color"
        />
      }
      <span class="name">{{ tile().name }}</span>
    </button>
    <!-- Stands outside the button, because it usually explains why the button is disabled. -->
    @if (tile().tooltip; as tooltip) {
      <sl-tooltip [label]="tooltip" />
    }
  `,
  styleUrl: './sa-tile-component.css',
})
export class SaTileComponent<T extends AssignerTile> {
  readonly tile = input.required<T>();
  /**
   * The transform lets a bare `selected` attribute count as true.
   */
  readonly selected = input(false, { transform: booleanAttribute });

  /**
   * Emits the same object that came in through `tile`, so the parent can compare by identity.
   */
  readonly pressed = output<T>();
}
