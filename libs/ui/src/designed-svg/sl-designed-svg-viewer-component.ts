/*
 * Passes the source, data and manipulations on to the inner graphic unchanged. While that graphic
 * reports that it isn't loaded, the template gives it an aspect ratio; afterwards the binding is
 * null, which removes the style.
 */
import { Component, input } from '@angular/core';
import type { DesignedSvgData, DesignedSvgManipulations } from './designed-svg.ts';
import { SlDesignedSvgComponent } from './sl-designed-svg-component.ts';

/** Shows a designed graphic. Until it has loaded, the predicted view box reserves its height. */
@Component({
  selector: 'sl-designed-svg-viewer',
  imports: [SlDesignedSvgComponent],
  template: `
    <sl-designed-svg
      #graphic
      [style.aspect-ratio]="
        graphic.isLoaded() ? null : predictedViewboxWidth() / predictedViewboxHeight()
      "
      [designedSvgSrc]="designedSvgSrc()"
      [designedSvgData]="designedSvgData()"
      [designedSvgManipulations]="designedSvgManipulations()"
    />
  `,
  styles: ':host { display: block; }',
})
export class SlDesignedSvgViewerComponent {
  readonly designedSvgSrc = input('');
  readonly designedSvgData = input<DesignedSvgData>();
  readonly designedSvgManipulations = input<DesignedSvgManipulations>();
  /**
   * Only the ratio to the height counts: 1200 and 300 give 4, and the defaults give a square.
   */
  readonly predictedViewboxWidth = input(1);
  readonly predictedViewboxHeight = input(1);
}
