import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import { plainText } from './plain-text.ts';
import { keepMentionsAndBreaks } from './typed-html.ts';

/**
 * Returns the HTML that the person is allowed to write. Without the permission for formats, only
 * mentions and line breaks stay.
 */
export const allowedHtml = (actor: SchoolActor, html: string): string =>
  actor.has(Permission.CONTENT_HTML_INCLUDE) ? html : keepMentionsAndBreaks(html);

/** Returns the number of characters as the fields count them: without markup and line breaks. */
export const textLength = (html: string): number => plainText(html).replaceAll('\n', '').length;

/** Throws if a text is longer than its field allows. */
export function requireLength(text: string, limit: number): void {
  if (textLength(text) > limit) {
    throw new ConnectError(`The text is longer than ${limit} characters`, Code.InvalidArgument);
  }
}

export const TEXT_LIMITS = { headline: 255, body: 5000 } as const;
