import { Pipe, type PipeTransform } from '@angular/core';
import { stripHtml } from './sanitize-html.ts';

/** Converts a text with markup to plain text. */
@Pipe({ name: 'slStripHtml' })
export class StripHtmlPipe implements PipeTransform {
  transform(html: string | null | undefined): string {
    return stripHtml(html ?? '');
  }
}
