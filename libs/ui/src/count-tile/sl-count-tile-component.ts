import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { type ImageReference, getImageUrl } from '../asset/image-url.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';
import { formatCount } from '../text/format-count.ts';

/** A tile with a number of items. Pressing it shows them. */
@Component({
  selector: 'sl-count-tile',
  imports: [SlIconComponent, SlPressComponent],
  template: `
    <button
      type="button"
      [slPress]="id()"
      [class.horizontal]="horizontal()"
      [class.active]="isActive()"
      [class.zero]="+count() === 0"
      [attr.aria-pressed]="isActive()"
      [attr.data-hint]="label()"
      [disabled]="disabled()"
      [style.--sl-count-tile-color]="color()"
      (pressed)="tileClicked.emit()"
    >
      @if (picture(); as picture) {
        <img [src]="picture" alt="" />
      } @else {
        <sl-icon variant="raised-accent" [iconName]="icon()" [icon-namespace]="iconNamespace()" />
      }
      <b>{{ countText() }}</b>
      <span>{{ label() }}</span>
      @if (subtitle()) {
        <small>{{ subtitle() }}</small>
      }
    </button>
  `,
  styleUrl: './sl-count-tile-component.css',
})
export class SlCountTileComponent {
  readonly count = input.required<number | string>();
  readonly label = input.required<string>();
  readonly subtitle = input<string>();
  readonly icon = input('aboutsorla-o');
  readonly iconNamespace = input<string>();
  /** A picture that replaces the icon. */
  readonly image = input<ImageReference>();
  /** The URL of a picture from the application's own files, as an alternative to `image`. */
  readonly staticImage = input<string>();
  /** Any CSS color. Its brightness is adjusted so that the icon stays visible. */
  readonly color = input<string>();
  /** Puts the label and the count beside the icon, for a tile above a chart. */
  readonly horizontal = input(false, { transform: booleanAttribute });
  /** Marks the tile whose filter is applied to the list below. */
  readonly isActive = input(false, { transform: booleanAttribute });
  /** For a tile with nothing to show. */
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Names the tile for analytics and tests. */
  readonly id = input<string>();

  readonly tileClicked = output();

  protected readonly countText = computed(() => {
    const count = this.count();
    return typeof count === 'number' ? formatCount(count) : count;
  });
  protected readonly picture = computed(
    () => this.staticImage() ?? getImageUrl(this.image(), 'cardbanner'),
  );
}
