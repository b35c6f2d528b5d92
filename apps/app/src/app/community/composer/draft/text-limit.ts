import { type SchemaPath, createMetadataKey, metadata } from '@angular/forms/signals';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { limitVisibleText } from '#app/community/body-input/limit-visible-text.ts';
import { ComposerMessages } from '../composer-messages.ts';

export const HEADLINE_LIMIT = 255;
export const BODY_LIMIT = 5000;

/** The name of a field, for its error where that stands apart from it. */
export const FIELD_NAME = createMetadataKey<string>();

/** Limits the number of visible characters in a field that the composer names in its errors. */
export function textLimit(path: SchemaPath<string>, limit: number, name: string): void {
  metadata(path, FIELD_NAME, () => name);
  limitVisibleText(path, limit);
}

/** Says how many characters are left, once there is any text. */
export const remainingHint = (text: string, limit: number): string =>
  text ? ComposerMessages.REMAINING(Math.max(0, limit - stripHtml(text).length)) : '';
