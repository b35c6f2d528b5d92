/*
 * Shows a carousel of count tiles, a split card and a collapsible that starts closed. Clicking a
 * tile stores its label in the active signal, and each tile compares its own label with that
 * signal, so selecting one deselects the previous one.
 */
import { Component, signal } from '@angular/core';
import { SlTilesCarouselComponent } from '#ui/carousel/sl-tiles-carousel-component.ts';
import { TilesCarouselPreset } from '#ui/carousel/tiles-carousel-preset.ts';
import { SlCollapsibleComponent } from '#ui/collapsible/sl-collapsible-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { ToolsSplitCardComponent } from '../tools/tools-split-card-component.ts';

@Component({
  selector: 'sl-kit-tiles',
  imports: [
    SlCollapsibleComponent,
    SlCountTileComponent,
    SlTilesCarouselComponent,
    ToolsSplitCardComponent,
  ],
  template: `
    <sl-tiles-carousel [gutter]="8" [stylePreset]="preset">
      @for (tile of tiles; track tile.label) {
        <sl-count-tile
          [label]="tile.label"
          [count]="tile.count"
          [icon]="tile.icon"
          [color]="'var(--sl-color-' + tile.color + ')'"
          [isActive]="tile.label === active()"
          (tileClicked)="active.set(tile.label)"
        />
      }
    </sl-tiles-carousel>
    <sl-tools-split-card
      leftTitle="3"
      leftSubtitle="Registered Periods"
      rightTitle="2"
      rightSubtitle="Unregistered Periods"
    />
    <sl-collapsible initiallyCollapsed>Period 1, Period 2, Period 3</sl-collapsible>
  `,
  styleUrl: './kit-section.css',
})
export class KitTilesComponent {
  protected readonly preset = TilesCarouselPreset.TWO_X_THREE;
  /**
   * Holds a label rather than an index, so it has to match an entry of tiles exactly; any other
   * text would leave no tile active.
   */
  protected readonly active = signal('Praise');
  /**
   * Labels identify the tiles for both the loop and the selection, so they must be unique. The
   * colour is only the end of a CSS variable name: 'hall-pass' becomes var(--sl-color-hall-pass).
   * Counts run from 0 to 1430 to show the tile with one to four digits.
   */
  protected readonly tiles = [
    { label: 'Hall passes', count: 9, icon: 'sl-hallpass-menu-o', color: 'hall-pass' },
    { label: 'Check ins', count: 212, icon: 'sl-checkin-menu-o', color: 'check-in' },
    { label: 'Praise', count: 64, icon: 'praise', color: 'behavior-praise' },
    { label: 'Guidance', count: 11, icon: 'guidance', color: 'behavior-consequence' },
    { label: 'FlexTime', count: 1430, icon: 'sl-flextime-menu-o', color: 'flextime' },
    { label: 'Points', count: 0, icon: 'sl-points-menu-o', color: 'community' },
    { label: 'IDs', count: 3, icon: 'sl-id-menu-o', color: 'id-manager' },
  ];
}
