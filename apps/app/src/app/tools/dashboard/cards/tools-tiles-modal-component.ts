import { Component, inject } from '@angular/core';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import type { ToolsTile } from './tools-tile.ts';
import { ToolsTilesComponent } from './tools-tiles-component.ts';

export interface ToolsTilesModalData {
  readonly title: string;
  readonly tiles: readonly ToolsTile[];
}

/** All groups or all stickers of a person. */
@Component({
  selector: 'sl-tools-tiles-modal',
  imports: [SlOverlayPrimaryComponent, ToolsTilesComponent],
  template: `
    <sl-overlay-primary size="auto" [overlayTitle]="data.title">
      <sl-tools-tiles [tiles]="data.tiles" />
    </sl-overlay-primary>
  `,
})
export class ToolsTilesModalComponent {
  protected readonly data = inject<ToolsTilesModalData>(MODAL_OVERLAY_DATA);
}
