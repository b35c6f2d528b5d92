import { Pipe, type PipeTransform } from '@angular/core';
import { safeHtmlTruncate } from './sanitize-html.ts';

/** Cuts a text with markup, for `[slSafeHtml]`; to 50 characters unless told otherwise. */
@Pipe({ name: 'slTextClipper' })
export class TextClipperPipe implements PipeTransform {
  transform(html: string | null | undefined, { clipAmount = 50 } = {}): string {
    return safeHtmlTruncate(html ?? '', clipAmount);
  }
}
