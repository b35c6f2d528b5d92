import { Component, booleanAttribute, computed, input, linkedSignal } from '@angular/core';
import { SafeHtmlDirective } from '../html/safe-html-directive.ts';
import { safeHtmlTruncate, stripHtml } from '../html/sanitize-html.ts';

/**
 * A long text with markup. It is cut until the user opens the whole text. Elements with the
 * attribute `sl-clipped-html-head` or `sl-clipped-html-tail` stand before and after it in the same
 * line.
 */
@Component({
  selector: 'sl-clipped-html',
  imports: [SafeHtmlDirective],
  template: `
    <ng-content select="[sl-clipped-html-head]" />&ngsp;<span
      [slSafeHtml]="shown()"
      [markLinks]="markLinks()"
      [markKeywords]="markKeywords()"
    ></span>
    <ng-content select="[sl-clipped-html-tail]" />
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
      unicode-bidi: plaintext;
    }
    /* The direction of the first line is that of the text, not of the head or the tail. */
    :host ::ng-deep > :is([sl-clipped-html-head], [sl-clipped-html-tail]) {
      unicode-bidi: isolate;
    }
    span {
      unicode-bidi: normal;
    }
    /* The first and the last paragraph share their lines with the head and the tail. */
    span ::ng-deep > :is(:first-child, :last-child:not(:nth-child(2))):not(ul, ol) {
      display: inline;
      unicode-bidi: normal;
    }
  `,
})
export class SlClippedHtmlComponent {
  readonly fullHtml = input.required<string>();
  /** In characters. */
  readonly clippedLength = input(Infinity);
  readonly alwaysFullHtml = input(false, { transform: booleanAttribute });
  readonly markLinks = input(false, { transform: booleanAttribute });
  /** Search words to highlight. */
  readonly markKeywords = input('');

  private readonly isExpanded = linkedSignal({ source: this.fullHtml, computation: () => false });
  private readonly isShort = computed(
    () => stripHtml(this.fullHtml()).length <= this.clippedLength(),
  );
  readonly isFullHtmlShowing = computed(
    () => this.alwaysFullHtml() || this.isExpanded() || this.isShort(),
  );
  protected readonly shown = computed(() =>
    this.isFullHtmlShowing()
      ? this.fullHtml()
      : safeHtmlTruncate(this.fullHtml(), this.clippedLength(), ''),
  );

  showFullHtml(): void {
    this.isExpanded.set(true);
  }

  toggleFullHtml(): void {
    this.isExpanded.update(isExpanded => !isExpanded);
  }
}
