/*
 * Shows a grid of images fitted by aspect ratio, and a carousel paired with a lightbox. Carousel
 * and lightbox receive the same picture list and bind the same index signal both ways, so moving
 * in one moves the other. The carousel's enlarge event opens the lightbox, which then starts at
 * the picture last shown.
 */
import { Component, signal } from '@angular/core';
import { FitGridTileDirective, SlFitGridComponent } from '#ui/fit-grid/sl-fit-grid-component.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { SlPictureLightboxComponent } from '#ui/lightbox/sl-picture-lightbox-component.ts';
import { SlPictureCarouselComponent } from '#ui/picture-carousel/sl-picture-carousel-component.ts';

@Component({
  selector: 'sl-kit-pictures',
  imports: [
    FitGridTileDirective,
    SlFitGridComponent,
    SlImageComponent,
    SlPictureCarouselComponent,
    SlPictureLightboxComponent,
  ],
  template: `
    <sl-fit-grid [rowHeight]="72" [minAspectRatio]="4" [maxAspectRatio]="5">
      @for (ratio of ratios; track $index) {
        <sl-image slFitGridTile [tileRatio]="ratio" [srcs]="['sorla-icon.svg', 'landing.svg']" />
      }
    </sl-fit-grid>
    <sl-picture-carousel
      canEnlarge
      [pictures]="pictures"
      [(activeIndex)]="index"
      (enlarge)="lightbox.open()"
    />
    <sl-picture-lightbox #lightbox [pictures]="pictures" [(activeIndex)]="index" />
  `,
  styleUrl: './kit-section.css',
})
export class KitPicturesComponent {
  protected readonly pictures = [
    '/landing.svg',
    '/sorla-icon.svg',
    '/assets/roles/student.svg',
    '/assets/roles/teacher.svg',
  ];
  protected readonly index = signal(0);
  /**
   * '16:9' occurs twice, which is why the template tracks tiles by $index; tracking by the ratio
   * itself would produce duplicate keys.
   */
  protected readonly ratios = ['16:9', '3:4', '1:1', '4:3', '16:9', '9:16', '3:2'];
}
