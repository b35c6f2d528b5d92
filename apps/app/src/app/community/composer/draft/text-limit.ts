import { type SchemaPath, maxLengthError, validate } from '@angular/forms/signals';
import { makeInputErrorMessage } from '#ui/form/make-input-error-message.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { ComposerMessages } from '../composer-messages.ts';

export const HEADLINE_LIMIT = 255;
export const BODY_LIMIT = 5000;

/** Limits the number of visible characters. Markup doesn't count. */
export function textLimit(path: SchemaPath<string>, limit: number): void {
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
