import { Pipe, type PipeTransform } from '@angular/core';
import { safeHtmlTruncate } from './sanitize-html.ts';

/** Cuts a text with markup, for `[slSafeHtml]`. The length defaults to 50 characters. */
@Pipe({ name: 'slTextClipper' })
export class TextClipperPipe implements PipeTransform {
  transform(html: string | null | undefined, { clipAmount = 50 } = {}): string {
    return safeHtmlTruncate(html ?? '', clipAmount);
  }
}
