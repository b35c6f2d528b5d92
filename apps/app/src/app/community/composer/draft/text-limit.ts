import {
  type SchemaPath,
  createMetadataKey,
  maxLengthError,
  metadata,
  validate,
} from '@angular/forms/signals';
import { makeInputErrorMessage } from '#ui/form/make-input-error-message.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { ComposerMessages } from '../composer-messages.ts';

export const HEADLINE_LIMIT = 255;
export const BODY_LIMIT = 5000;

/** The name of a field, for its error where that stands apart from it. */
export const FIELD_NAME = createMetadataKey<string>();

/** Limits the number of visible characters. Markup doesn't count. */
export function textLimit(path: SchemaPath<string>, limit: number, name: string): void {
  metadata(path, FIELD_NAME, () => name);
  validate(path, ({ value }) => {
    // Most texts are short enough even with their markup, so it isn't parsed after every key.
    if (value().length <= limit) return undefined;
    const actualLength = stripHtml(value()).length;
    if (actualLength <= limit) return undefined;
    const message = makeInputErrorMessage({ maxlength: { requiredLength: limit, actualLength } });
    return maxLengthError(limit, { ...(message && { message }) });
  });
}

/** Says how many characters are left, once there is any text. */
export const remainingHint = (text: string, limit: number): string =>
  text ? ComposerMessages.REMAINING(Math.max(0, limit - stripHtml(text).length)) : '';
