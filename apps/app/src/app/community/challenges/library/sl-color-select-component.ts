/*
 * Shows rows of color buttons and emits the clicked color without storing it. The parent has to
 * pass the new color back through `color`, which then moves the outline. Without a list from the
 * caller, the rows are the presets, and a picker tile for other colors comes before the first one.
 */
import { Component, computed, input, output } from '@angular/core';
import { ChallengesMessages } from '../challenges-messages.ts';
import { SlColorTileComponent } from './sl-color-tile-component.ts';

/**
 * The first row has five colors, and the picker tile in front makes six, like the other rows.
 * Colors are compared as plain strings, so these need the same lowercase form as `color`:
 * `#E3752B` would count as a custom color.
 */
const PRESET_ROWS = [
  ['#e3752b', '#fdcb69', '#41a96d', '#2999ab', '#22b7ec'],
  ['#31318d', '#635ca7', '#c75fa4', '#efdc12', '#ab3283', '#f56365'],
  ['#ffffff', '#d6d6d6', '#b2b2b2', '#898989', '#414141', '#000000'],
];

/** Selects a color from the caller's list, or from presets and a color picker. */
@Component({
  selector: 'sl-color-select',
  imports: [SlColorTileComponent],
  template: `
    @for (row of rows(); track $index) {
      <div>
        @if ($first && !customColorList()) {
          <sl-color-tile
            [class.selected]="isCustom()"
            [color]="color() || '#ffffff'"
            (colorChange)="colorChange.emit($event)"
          />
        }
        @for (option of row; track option) {
          <button
            type="button"
            [class.selected]="option === color()"
            [style.background-color]="option"
            [attr.aria-label]="nameOf()(option)"
            [attr.aria-pressed]="option === color()"
            (click)="colorChange.emit(option)"
          ></button>
        }
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.5rem;
    }
    div {
      display: flex;
      gap: 0.5rem;
    }
    button,
    sl-color-tile {
      flex: 1;
      max-width: 3rem;
      aspect-ratio: 1;
      border-radius: var(--sl-radius-medium);
      box-shadow: inset 0 0 0 1px rgb(0 0 0 / 15%);
    }
    .selected {
      outline: 3px solid var(--sl-primary);
      outline-offset: 2px;
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'messages.PICK_COLOR' },
})
export class SlColorSelectComponent {
  /** A hexadecimal color, like all colors here. */
  readonly color = input('');
  /**
   * Replaces the presets and also removes the picker tile, so only the listed colors can be
   * chosen. The colors must differ from each other, because the loop tracks the buttons by them.
   */
  readonly customColorList = input<readonly string[]>();
  /** Returns the name of a color. */
  readonly nameOf = input<(color: string) => string>(color => color);
  readonly colorChange = output<string>();

  protected readonly messages = ChallengesMessages;
  protected readonly rows = computed(() => {
    const custom = this.customColorList();
    return custom ? [custom] : PRESET_ROWS;
  });
  /**
   * Marks the picker tile if no preset matches: `#123456` is custom, `#ffffff` is not. An empty
   * color marks nothing.
   */
  protected readonly isCustom = computed(
    () => !!this.color() && !PRESET_ROWS.some(row => row.includes(this.color())),
  );
}
