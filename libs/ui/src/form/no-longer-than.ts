import { type SchemaPath, maxLengthError, validate } from '@angular/forms/signals';

/** Shows an error for a text that is too long. `maxLength` would cut a pasted text instead. */
export function noLongerThan(path: SchemaPath<string>, limit: number): void {
  validate(path, ({ value }) => (value().length > limit ? maxLengthError(limit) : undefined));
}
