import { Component } from '@angular/core';
import { FitGridTileDirective, SlFitGridComponent } from '#ui/fit-grid';
import { SlImageComponent } from '#ui/image';

@Component({
  selector: 'sl-kit-pictures',
  imports: [FitGridTileDirective, SlFitGridComponent, SlImageComponent],
  template: `
    <sl-fit-grid [rowHeight]="72" [minAspectRatio]="4" [maxAspectRatio]="5">
      @for (ratio of ratios; track $index) {
        <sl-image slFitGridTile [tileRatio]="ratio" [srcs]="['sorla-icon.svg', 'landing.svg']" />
      }
    </sl-fit-grid>
  `,
  styleUrl: './kit-section.css',
})
export class KitPicturesComponent {
  protected readonly ratios = ['16:9', '3:4', '1:1', '4:3', '16:9', '9:16', '3:2'];
}
