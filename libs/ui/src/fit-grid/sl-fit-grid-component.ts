import { Component, Directive, computed, contentChildren, inject, input } from '@angular/core';
import { toRows } from './to-rows.ts';

/** A gallery in rows. The pictures of a row have the same height and fill the width. */
@Component({
  selector: 'sl-fit-grid',
  template: '<ng-content />',
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-content: flex-start;
    }
  `,
  host: { '[style.min-height.px]': 'rows().length * rowHeight()' },
})
export class SlFitGridComponent {
  /** In pixels. */
  readonly rowHeight = input(0);
  /** A row is full when the sum of its pictures' aspect ratios reaches this value. */
  readonly minAspectRatio = input(0);
  /** The aspect ratio on which the width of an incomplete last row is based. */
  readonly maxAspectRatio = input(0);

  private readonly tiles = contentChildren(FitGridTileDirective);
  private readonly ratios = computed(() => this.tiles().map(tile => tile.tileAspectRatio()));
  protected readonly rows = computed(() => toRows(this.ratios(), this.minAspectRatio()));

  /** The share of the row's width that each tile gets, and whether the row is full. */
  readonly places = computed(() => {
    const ratios = this.ratios();
    const tiles = this.tiles();
    return new Map(
      this.rows().flatMap(row => {
        const width = row.reduce((sum, index) => sum + ratios[index]!, 0);
        const isFull = width >= this.minAspectRatio();
        const total = isFull ? width : this.maxAspectRatio();
        return row.map(index => [tiles[index]!, { share: ratios[index]! / total, isFull }]);
      }),
    );
  });
}

/** A picture in the gallery. Its aspect ratio is known before it loads. */
@Directive({
  selector: '[slFitGridTile]',
  host: {
    class: 'sl-fit-grid-tile',
    '[style.height.px]': 'grid.rowHeight()',
    // Slightly less than its share, so that rounding doesn't push a tile into the next row.
    '[style.flex-basis]': '`calc(${(place()?.share ?? 0) * 100}% - 0.1px)`',
    '[style.flex-grow]': 'place()?.isFull ? 1 : 0',
  },
})
export class FitGridTileDirective {
  protected readonly grid = inject(SlFitGridComponent);

  readonly tileWidth = input(0);
  readonly tileHeight = input(0);
  /** An aspect ratio such as "16:9", as an alternative to width and height. */
  readonly tileRatio = input<string>();

  readonly tileAspectRatio = computed(() => {
    const [width, height] = this.tileRatio()?.split(':').map(Number) ?? [
      this.tileWidth(),
      this.tileHeight(),
    ];
    return width && height ? width / height : 0;
  });
  protected readonly place = computed(() => this.grid.places().get(this));
}
