import { Directive, ElementRef, effect, inject, input } from '@angular/core';
import JsBarcode from 'jsbarcode';

/** Draws a barcode into its SVG. A number that the format cannot encode leaves it empty. */
@Directive({ selector: 'svg[slViewIdBarcode]' })
export class ViewIdBarcodeDirective {
  readonly studentId = input.required<string>();
  readonly barcodeFormat = input.required<string>();

  constructor() {
    const svg = inject<ElementRef<SVGElement>>(ElementRef).nativeElement;
    effect(() => {
      svg.replaceChildren();
      JsBarcode(svg, this.studentId(), {
        format: this.barcodeFormat(),
        height: 100,
        // The bars are stretched to the card's width, which would distort the text.
        displayValue: false,
        margin: 0,
        // Scanners need a white margin of ten bars on both sides.
        marginLeft: 20,
        marginRight: 20,
        // With this callback, the library doesn't throw for a number that it can't encode.
        valid: () => undefined,
      });
    });
  }
}
