import { Directive, ElementRef, booleanAttribute, effect, inject, input } from '@angular/core';
import { markKeywords, markLinks } from './mark-text.ts';
import { sanitizeHtml } from './sanitize-html.ts';

@Directive()
abstract class MarkedContent {
  /** Turns web addresses into links. */
  readonly markLinks = input(false, { transform: booleanAttribute });
  /** Search words to highlight. */
  readonly markKeywords = input<string | readonly string[]>('');

  protected abstract createContent(): DocumentFragment;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect(() => {
      const content = this.createContent();
      if (this.markLinks()) markLinks(content);
      markKeywords(content, this.markKeywords());
      nativeElement.replaceChildren(content);
    });
  }
}

/**
 * Shows a text with markup after sanitizing it: `<div [slSafeHtml]="post.body" markLinks></div>`.
 */
@Directive({ selector: '[slSafeHtml]', host: { class: 'user-html' } })
export class SafeHtmlDirective extends MarkedContent {
  readonly slSafeHtml = input.required<string | null | undefined>();

  protected override createContent(): DocumentFragment {
    return sanitizeHtml(this.slSafeHtml() ?? '');
  }
}

/**
 * Shows a plain text, in which `<` is an ordinary character: `<p [slMarkedText]="message.body"
 * markLinks></p>`.
 */
@Directive({ selector: '[slMarkedText]', host: { class: 'user-text' } })
export class MarkedTextDirective extends MarkedContent {
  readonly slMarkedText = input.required<string>();

  protected override createContent(): DocumentFragment {
    const content = new DocumentFragment();
    content.append(this.slMarkedText());
    return content;
  }
}
