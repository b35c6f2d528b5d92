import { Component, computed, input } from '@angular/core';
import type { DesignedSvg } from '#generated/content_base';
import { SlDesignedSvgViewerComponent } from '#ui/designed-svg/sl-designed-svg-viewer-component.ts';
import { toIDesignedSvg } from '#ui/designed-svg/designed-svg-mapper.ts';

/** Draws the designed graphic of a post. Use it in `@defer`, because few posts have one. */
@Component({
  selector: 'sl-designed-graphic',
  imports: [SlDesignedSvgViewerComponent],
  template: `
    <sl-designed-svg-viewer
      [designedSvgSrc]="graphic().svgUrl"
      [designedSvgData]="graphic().svgData"
      [designedSvgManipulations]="graphic().svgManipulations"
    />
  `,
})
export class SlDesignedGraphicComponent {
  readonly designedSvg = input.required<DesignedSvg>();

  protected readonly graphic = computed(() => toIDesignedSvg(this.designedSvg()));
}
