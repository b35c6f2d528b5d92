/*
 * Shows sample assigner tiles, one of which is chosen at a time.
 */
import { Component, signal } from '@angular/core';
import {
  type AssignerTile,
  SaTileComponent,
} from '#app/shared/selection-assigner/components/sa-tile-component.ts';

@Component({
  selector: 'sl-kit-assigner',
  imports: [SaTileComponent],
  template: `
    @for (tile of tiles; track tile) {
      <sl-sa-tile [tile]="tile" [selected]="tile === chosen()" (pressed)="chosen.set($event)" />
    }
  `,
  styleUrl: './kit-section.css',
})
export class KitAssignerComponent {
  protected readonly tiles: AssignerTile[] = [
    { name: 'Kindness', icon: 'praise', color: 'var(--sl-color-behavior-praise)' },
    { name: 'Without an icon' },
    { name: 'Late to class', icon: 'guidance', disabled: true, tooltip: 'Only for the office' },
  ];
  /**
   * Tiles are compared by identity, so this must hold an object from the list above. That list has
   * to be declared first, because this initializer reads it.
   */
  protected readonly chosen = signal(this.tiles[0]);
}
