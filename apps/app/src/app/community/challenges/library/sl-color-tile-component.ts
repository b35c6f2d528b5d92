/*
 * Lays a transparent native color input over a colored label, so a click anywhere on the tile
 * opens the browser's picker. The tile shows the `color` it is given and keeps no choice itself: a
 * picked value goes out through `colorChange`, and the parent must pass it back.
 */
import { Component, input, output } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

/**
 * Shared by all tiles on the page, because an input finds its `datalist` by an id that must be
 * unique in the document.
 */
let lists = 0;

/** The first colors in the browser's color picker. */
const PRESETS = [
  ...['#43c2ec', '#a7e473', '#f4ec60', '#eb8b44', '#fb7273', '#9b7de1'],
  ...['#006177', '#519b0b', '#ccbd00', '#db610e', '#e83842', '#5427e2'],
];

/**
 * A tile that opens the browser's color picker. It emits every color that the user passes there.
 */
@Component({
  selector: 'sl-color-tile',
  imports: [SlIconComponent],
  template: `
    <label [style.background-color]="color()">
      <span><sl-icon iconName="color-picker" /></span>
      <input
        type="color"
        [attr.aria-label]="messages.PICK_COLOR"
        [attr.list]="list"
        [value]="color()"
        (input)="pick($event)"
      />
    </label>
    <datalist [id]="list">
      @for (preset of presets; track preset) {
        <option [value]="preset"></option>
      }
    </datalist>
  `,
  styles: `
    label {
      position: relative;
      display: grid;
      place-items: center;
      height: 100%;
      box-shadow: inset 0 0 0 1px var(--sl-border-control);
      border-radius: inherit;
      cursor: pointer;
    }
    span {
      --sl-icon-size: 20px;
      display: grid;
      padding: 0.375rem;
      border-radius: var(--sl-radius-full);
      background: var(--sl-bg-card);
    }
    input {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      opacity: 0;
      cursor: pointer;
    }
    label:focus-within {
      outline: 2px solid var(--sl-focus);
      outline-offset: 2px;
    }
  `,
})
export class SlColorTileComponent {
  /**
   * Should be a full value such as `#ffffff`. The native input shows black for an empty one, so
   * callers pass a fallback.
   */
  readonly color = input.required<string>();
  readonly colorChange = output<string>();

  protected readonly messages = ChallengesMessages;
  protected readonly presets = PRESETS;
  /**
   * Taken once per instance: the first tile gets `sl-color-tile-0`, the next one
   * `sl-color-tile-1`.
   */
  protected readonly list = `sl-color-tile-${lists++}`;

  protected pick({ target }: Event): void {
    this.colorChange.emit((target as HTMLInputElement).value);
  }
}
