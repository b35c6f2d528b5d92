import { type SchemaPath, maxLengthError, validate } from '@angular/forms/signals';

/** Shows an error instead of cutting a pasted text, as `maxLength` would through its attribute. */
export function noLongerThan(path: SchemaPath<string>, limit: number): void {
  validate(path, ({ value }) => (value().length > limit ? maxLengthError(limit) : undefined));
}
