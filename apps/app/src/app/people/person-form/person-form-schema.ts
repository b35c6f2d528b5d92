/*
 * Sets the validation rules for a person's fields on the path that the form passes in. Both names
 * get a length limit and a character check, while the parents' lists are checked entry by entry,
 * where one bad entry fails the whole field.
 */
import { type SchemaPathTree, email, maxLength, required, validate } from '@angular/forms/signals';
import type { PersonFields } from '../person-fields.ts';
import { PersonFieldMessages } from './person-form-messages.ts';

/** Line breaks, characters for private use, and most emoji. */
const NOT_IN_NAMES = /[\n\r\u2028\u2029\uE000-\uF8FF\u{1D000}-\u{1F9C0}]/u;
const MAX_NAME = 50;

const isName = (text: string): boolean => !NOT_IN_NAMES.test(text);

export function personFormSchema(path: SchemaPathTree<PersonFields>): void {
  const message = PersonFieldMessages.NAME_PATTERN;
  for (const [name, kind] of [
    [path.firstname, 'invalidFirstName'],
    [path.lastname, 'invalidLastName'],
  ] as const) {
    required(name);
    maxLength(name, MAX_NAME);
    validate(name, ({ value }) => (isName(value()) ? undefined : { kind, message }));
  }
  required(path.accountRoleType);
  email(path.email);
  // An empty list passes, since every() is true for it.
  validate(path.parentEmail, ({ value }) =>
    value().every(one => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(one))
      ? undefined
      : { kind: 'invalidEmails' },
  );
  // A leading plus isn't counted in the 7 to 20 characters.
  validate(path.parentPhone, ({ value }) =>
    value().every(one => /^\+?[\d\s().-]{7,20}$/.test(one))
      ? undefined
      : { kind: 'invalidPhoneNumbers' },
  );
}
