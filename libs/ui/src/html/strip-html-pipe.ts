import { Pipe, type PipeTransform } from '@angular/core';
import { stripHtml } from './sanitize-html.ts';

/** The plain text of a text with markup. */
@Pipe({ name: 'slStripHtml' })
export class StripHtmlPipe implements PipeTransform {
  transform(html: string | null | undefined): string {
    return stripHtml(html ?? '');
  }
}
