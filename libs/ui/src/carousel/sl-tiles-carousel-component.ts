import {
  Component,
  DestroyRef,
  type ElementRef,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { PANEL_SIZES, TilesCarouselPreset, placeTile } from './tiles-carousel-preset.ts';

const TilesCarouselMessages = { PREVIOUS: 'Previous', NEXT: 'Next' } as const;

/**
 * Shows its tiles in panels, which the user swipes or turns with arrows. Content with the attribute
 * `besideArrows` shares the row of the arrows.
 *
 * With the attribute `arrowsInMargin`, wide screens show the arrows in the margins of the page, so
 * that they take no height and nothing moves when they appear.
 */
@Component({
  selector: 'sl-tiles-carousel',
  imports: [SlBtnComponent],
  templateUrl: './sl-tiles-carousel-component.html',
  styleUrl: './sl-tiles-carousel-component.css',
  host: { '[style.--gutter.px]': 'gutter()' },
})
export class SlTilesCarouselComponent {
  readonly stylePreset = input<TilesCarouselPreset>(TilesCarouselPreset.LIST);
  /** The space between tiles, in pixels. */
  readonly gutter = input(16);
  readonly hideDots = input(false, { transform: booleanAttribute });
  /** Emits with every movement in the last two panels, and when they fill. */
  readonly nearEnd = output();

  protected readonly messages = TilesCarouselMessages;
  protected readonly selectedPanelIndex = signal(0);
  /** The panel to which the arrows lead, while the tiles are still moving. */
  private wantedPanel: number | undefined;
  private readonly numOfPanels = signal(1);
  protected readonly panels = computed(() =>
    Array.from({ length: this.numOfPanels() }, (_, index) => index),
  );
  /** In a grid, every panel has its full width, even if the last one has few tiles. */
  protected readonly gridColumns = computed(() => {
    const [columns, rows] = PANEL_SIZES[this.stylePreset()];
    if (!columns) return null;
    const panels = Math.ceil(this.tiles().length / (columns * rows)) || 1;
    const width = `calc((100% - ${(columns - 1) * this.gutter()}px) / ${columns})`;
    return `repeat(${panels * columns}, ${width})`;
  });

  private readonly track = viewChild.required<ElementRef<HTMLElement>>('track');
  private readonly tiles = signal<readonly HTMLElement[]>([], {
    equal: (a, b) => a.length === b.length && a.every((tile, index) => tile === b[index]),
  });

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const track = this.track().nativeElement;
      const readTiles = () => this.tiles.set([...track.children] as HTMLElement[]);
      const changes = new MutationObserver(readTiles);
      const resizes = new ResizeObserver(() => this.measure());
      readTiles();
      changes.observe(track, { childList: true });
      resizes.observe(track);
      destroyRef.onDestroy(() => {
        changes.disconnect();
        resizes.disconnect();
      });
    });
    afterRenderEffect(() => {
      for (const [index, tile] of this.tiles().entries()) {
        const { column, row, startsPanel } = placeTile(this.stylePreset(), index);
        tile.style.gridArea = `${row + 1} / ${column + 1}`;
        tile.style.scrollSnapAlign = startsPanel ? 'start' : 'none';
      }
      this.measure();
    });
  }

  protected showPanel(index: number): void {
    this.wantedPanel = index;
    this.selectedPanelIndex.set(index);
    this.track().nativeElement.scrollTo({ left: index * this.panelWidth() });
  }

  /** Called when the user moves the tiles by hand. */
  protected takeOver(): void {
    this.wantedPanel = undefined;
  }

  protected measure(): void {
    const { scrollLeft, scrollWidth, clientWidth } = this.track().nativeElement;
    const panelWidth = this.panelWidth();
    const last = Math.ceil((scrollWidth - clientWidth - 1) / panelWidth) || 0;
    const isAtEnd = scrollLeft + clientWidth >= scrollWidth - 1;
    this.numOfPanels.set(last + 1);
    const shown = isAtEnd ? last : Math.round(scrollLeft / panelWidth);
    if (shown === this.wantedPanel || (this.wantedPanel ?? 0) > last) this.wantedPanel = undefined;
    this.selectedPanelIndex.set(this.wantedPanel ?? shown);
    if (last - this.selectedPanelIndex() < 2) this.nearEnd.emit();
  }

  /** The width of as many whole tiles as fit. */
  private panelWidth(): number {
    const { clientWidth } = this.track().nativeElement;
    const tileWidth =
      (this.tiles()[0]?.getBoundingClientRect().width ?? clientWidth) + this.gutter();
    return Math.max(1, Math.floor((clientWidth + this.gutter() + 1) / tileWidth)) * tileWidth;
  }
}
