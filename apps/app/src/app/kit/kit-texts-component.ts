/*
 * Shows text in each variant, a line-limited text, clipped HTML, number displays and a tooltip.
 * The clipped block is driven through its template reference: the button exists while the full
 * HTML is hidden, and pressing it calls showFullHtml, which in turn removes the button.
 */
import { Component } from '@angular/core';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { SlOdometerComponent } from '#ui/odometer/sl-odometer-component.ts';
import { SlTextComponent } from '#ui/text/sl-text-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { TEXT_VARIANTS, type TextVariant } from '#ui/text/text-variants.ts';
import { ToggleStrongComponent } from '#ui/toggle-strong/toggle-strong-component.ts';

@Component({
  selector: 'sl-kit-texts',
  imports: [
    SlClippedHtmlComponent,
    SlOdometerComponent,
    SlTextComponent,
    SlTooltipComponent,
    ToggleStrongComponent,
  ],
  template: `
    @for (variant of variants; track variant) {
      <sl-text element="p" [variant]="variant">{{ variant }}</sl-text>
    }
    <sl-text color="error" [fontWeight]="700" [numberOfLines]="1">
      Cut after one line, since nobody reads a text of this length in a place as narrow as this one
    </sl-text>
    <sl-clipped-html #post [fullHtml]="body" [clippedLength]="40">
      <b sl-clipped-html-head>Ravi Menon</b>
      @if (!post.isFullHtmlShowing()) {
        <button sl-clipped-html-tail class="more" type="button" (click)="post.showFullHtml()">
          ...More
        </button>
      }
    </sl-clipped-html>
    <div>
      <sl-odometer [value]="1284" />
      <sl-odometer odometer-percent [value]="64" />
      <sl-toggle-strong value="Going" strong />
      <sl-toggle-strong value="Going" />
    </div>
    <div>ID number <sl-tooltip label="As the student's card shows it" /></div>
  `,
  styleUrl: './kit-section.css',
})
export class KitTextsComponent {
  /**
   * Longer than the clippedLength of 40 even without its tags, so there is something to cut. The
   * bold part and second paragraph put markup on both sides of the cut.
   */
  protected readonly body =
    '<p>Science fair <b>on Friday</b> in the gym. Bring your own posters.</p><p>Doors open at 8.</p>';
  /**
   * Object.keys is typed as string[], so the cast is needed to bind the names as variants. A key
   * added to TEXT_VARIANTS shows up here without further changes.
   */
  protected readonly variants = Object.keys(TEXT_VARIANTS) as TextVariant[];
}
