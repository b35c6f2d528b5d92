/*
 * Attaches the checks and the visibility conditions of the person form to its field tree. The
 * visible fields depend on the chosen role: `asks` compares the fields that role needs with what
 * each group of inputs is for. Angular leaves hidden fields out of a form's validity, so the
 * conditions at the end also decide which of the checks above them count. A wrong parent address
 * therefore blocks a student, but not a teacher.
 */
import { type SchemaPathTree, hidden, maxLength, required, validate } from '@angular/forms/signals';
import { isEmail } from '#domain/email/is-email.ts';
import { RoleFields } from '#domain/role-catalogue/user-role.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { requiredText } from '#ui/form/required-text.ts';
import type { RolesService } from '#app/session/roles/roles-service.ts';
import type { PersonFields } from '../person-fields.ts';
import { PersonFieldMessages } from './person-form-messages.ts';

/** Line breaks, characters for private use, and most emoji. */
const NOT_IN_NAMES = /[\n\r\u2028\u2029\uE000-\uF8FF\u{1D000}-\u{1F9C0}]/u;
const MAX_NAME = 50;

/**
 * Reads the value through its signal, so the check runs again when the name changes. The last code
 * point refused is U+1F9C0: U+1F600 gives an error, while U+1F9C1 passes.
 */
const nameValidator =
  (kind: string) =>
  ({ value }: { readonly value: () => string }) =>
    NOT_IN_NAMES.test(value()) ? { kind, message: PersonFieldMessages.NAME_PATTERN } : undefined;
const slFirstNameValidator = nameValidator('invalidFirstName');
const slLastNameValidator = nameValidator('invalidLastName');

/**
 * The 7 to 20 characters after an optional plus include separators: "555-0100" counts as 8.
 */
const isPhoneNumber = (text: string): boolean => /^\+?[\d\s().-]{7,20}$/.test(text);

export function personFormSchema(path: SchemaPathTree<PersonFields>, roles: RolesService): void {
  // GRAD_STUDENT satisfies either question, so such a role shows both the grade and the student
  // fields.
  const asks = (role: string, wanted: RoleFields) => {
    // Until the Sorla's own roles have loaded, the built-in ones are used.
    const { roleFields } = roles.getRoleByType(role) ?? roleFromType(role);
    return roleFields === wanted || roleFields === RoleFields.GRAD_STUDENT;
  };
  for (const name of [path.firstname, path.lastname]) {
    requiredText(name);
    maxLength(name, MAX_NAME);
  }
  validate(path.firstname, slFirstNameValidator);
  validate(path.lastname, slLastNameValidator);
  required(path.accountRoleType);
  // Counts only while `customDisplayName` is on, because the field is hidden otherwise.
  required(path.displayName);
  validate(path.phoneNumber, ({ value }) =>
    !value() || isPhoneNumber(value())
      ? undefined
      : { kind: 'invalidPhoneNumber', message: PersonFieldMessages.PHONE_PATTERN },
  );
  // An empty list passes, since `every` is true for it, so parents' addresses are optional.
  validate(path.parentEmail, ({ value }) =>
    value().every(isEmail) ? undefined : { kind: 'invalidEmails' },
  );
  validate(path.parentPhone, ({ value }) =>
    value().every(isPhoneNumber) ? undefined : { kind: 'invalidPhoneNumbers' },
  );

  hidden(path.displayName, { when: ({ valueOf }) => !valueOf(path.customDisplayName) });
  hidden(path.grade, {
    when: ({ valueOf }) => !asks(valueOf(path.accountRoleType), RoleFields.GRAD),
  });
  for (const field of [
    path.studentId,
    path.parentEmail,
    path.parentPhone,
    path.enableParentNotification,
    path.asbMember,
  ]) {
    // The listed fields hold values of different types, and `unknown` lets one call accept them
    // all.
    hidden<unknown>(field, {
      when: ({ valueOf }) => !asks(valueOf(path.accountRoleType), RoleFields.STUDENT),
    });
  }
}
