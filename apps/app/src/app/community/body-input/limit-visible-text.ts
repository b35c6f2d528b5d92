import { type SchemaPath, maxLengthError, validate } from '@angular/forms/signals';
import { makeInputErrorMessage } from '#ui/form/make-input-error-message.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';

/** Limits the number of visible characters. Markup doesn't count. */
export function limitVisibleText(path: SchemaPath<string>, limit: number): void {
  validate(path, ({ value }) => {
    // Most texts are short enough even with their markup, so it isn't parsed after every key.
    if (value().length <= limit) return undefined;
    const actualLength = stripHtml(value()).length;
    if (actualLength <= limit) return undefined;
    const message = makeInputErrorMessage({ maxlength: { requiredLength: limit, actualLength } });
    return maxLengthError(limit, { ...(message && { message }) });
  });
}
