import { Directive, ElementRef, effect, inject, input } from '@angular/core';
import { sanitizeHtml } from './sanitize-html.ts';

/** Shows a text with its markup, cleaned: `<div [slSafeHtml]="post.body"></div>`. */
@Directive({ selector: '[slSafeHtml]' })
export class SafeHtmlDirective {
  readonly slSafeHtml = input.required<string | null | undefined>();

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect(() => {
      nativeElement.replaceChildren(sanitizeHtml(this.slSafeHtml() ?? ''));
    });
  }
}
