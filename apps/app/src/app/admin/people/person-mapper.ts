/*
 * Translates between the flat fields of the person form and the nested messages of the backend. A
 * person read from the server becomes form fields with a value for whatever is missing. On the way
 * back there are two shapes: a whole person for creating, and an update that tells a field left
 * alone from one that was emptied. The form speaks of enabling parent notifications and the wire
 * of disabling them, so each direction inverts that switch.
 */
import { fromDate, toDate } from '#domain/date/proto-date-converters.ts';
import type { ManagedPerson } from '#generated/person_account';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { PersonFields } from './person-fields.ts';

/**
 * The defaults come first and fill in what a `ManagedPerson` doesn't supply here, such as the
 * password. Without an account, `enableParentNotification` and `sisInclude` are both true, while
 * the other switches taken from it are false. A missing birthdate becomes null, which the form can
 * tell from a date.
 */
export function toPersonFields(person: ManagedPerson): PersonFields {
  const { identity, account, birthdate } = person;
  return {
    ...PersonFields.defaultValue(),
    firstname: identity?.firstName ?? '',
    lastname: identity?.lastName ?? '',
    email: identity?.emailAddress ?? '',
    active: person.active,
    pin: identity?.pin ?? 0,
    accountRoleType: person.accountRoleType,
    displayName: account?.displayName ?? '',
    customDisplayName: account?.customDisplayName ?? false,
    birthdate: birthdate ? fromDate(birthdate) : null,
    studentId: identity?.studentId ?? '',
    grade: account?.grade ?? '',
    phoneNumber: identity?.phoneNumber ?? '',
    parentGroups: person.parentGroup,
    disabledDM: account?.disabledDm ?? false,
    asbMember: account?.asb ?? false,
    idField1: account?.idField1 ?? '',
    idField2: account?.idField2 ?? '',
    parentEmail: account?.parentEmail ?? [],
    parentPhone: account?.parentPhone ?? [],
    enableParentNotification: !account?.disableParentNotification,
    sisInclude: account?.sisInclude ?? true,
  };
}

/**
 * Converts the fields of a new person, except `disabledDM` and `asbMember`, which only an update can
 * set. `sorlaHash` is set if they belong to another Sorla than the current one.
 */
export function toManagedPerson(fields: PersonFields, sorlaHash = '') {
  // A display name is sent only if `customDisplayName` is on, so text left behind after switching
  // it off becomes ''. An empty `sorlaHash` and a null birthdate are left out altogether, because
  // spreading a falsy value adds no key. The lists are copied into new arrays, so the message
  // doesn't share them with the form.
  return {
    active: fields.active,
    parentGroup: [...fields.parentGroups],
    accountRoleType: fields.accountRoleType,
    identity: {
      emailAddress: fields.email,
      firstName: fields.firstname,
      lastName: fields.lastname,
      pin: fields.pin,
      studentId: fields.studentId,
      phoneNumber: fields.phoneNumber,
      password: fields.password,
    },
    account: {
      ...(sorlaHash && { sorlaHash: { value: sorlaHash } }),
      displayName: fields.customDisplayName ? fields.displayName : '',
      customDisplayName: fields.customDisplayName,
      grade: fields.grade,
      idField1: fields.idField1,
      idField2: fields.idField2,
      parentEmail: [...fields.parentEmail],
      parentPhone: [...fields.parentPhone],
      disableParentNotification: !fields.enableParentNotification,
      sisInclude: fields.sisInclude,
    },
    ...(fields.birthdate && { birthdate: toDate(fields.birthdate) }),
  };
}

/** The changed fields of a person. Added and removed schools are listed separately. */
export type PersonChanges = Partial<Omit<PersonFields, 'parentGroups'>> & {
  /**
   * Schools to add. Together with the removals this takes the place of `parentGroups`, which the
   * type omits.
   */
  readonly newParentGroups?: readonly string[];
  readonly removeParentGroups?: readonly string[];
};

/** `sorlaHash` names the Sorla whose record the changes are for. Defaults to the current one. */
export function toPersonUpdate(personHash: string, changes: PersonChanges, sorlaHash = '') {
  // An undefined field means "not changed", and the inverted switch below has to keep that.
  // Inverting undefined directly would give true and turn off the parents' notifications with any
  // unrelated change.
  const { birthdate, parentEmail, parentPhone, enableParentNotification } = changes;
  // Left out, both lists become empty, which adds and removes no school.
  const { newParentGroups = [], removeParentGroups = [] } = changes;
  // A birthdate has three cases: undefined leaves out the key, null gives an empty delta, and a
  // date gives `newDate`. An emptied list of parents' addresses is still sent, as `[]` is truthy,
  // and replaces the old one with nothing. To leave such a list alone, its key must be undefined.
  return {
    personHash: { value: personHash },
    ...(sorlaHash && { sorlaHash: { value: sorlaHash } }),
    ...toDeltas({
      firstName: changes.firstname,
      lastName: changes.lastname,
      email: changes.email,
      password: changes.password,
      active: changes.active,
      accountRoleType: changes.accountRoleType,
      displayName: changes.displayName,
      customDisplayName: changes.customDisplayName,
      studentId: changes.studentId,
      grade: changes.grade,
      phoneNumber: changes.phoneNumber,
      idField1: changes.idField1,
      idField2: changes.idField2,
      disabledDm: changes.disabledDM,
      asb: changes.asbMember,
      sisInclude: changes.sisInclude,
      disableParentNotification:
        enableParentNotification === undefined ? undefined : !enableParentNotification,
    }),
    // A delta without a day clears the birthdate.
    ...(birthdate !== undefined && { birthdate: birthdate ? { newDate: toDate(birthdate) } : {} }),
    ...(parentEmail && { parentEmail: { value: [...parentEmail] } }),
    ...(parentPhone && { parentPhone: { value: [...parentPhone] } }),
    newParentGroups: [...newParentGroups],
    removeParentGroups: [...removeParentGroups],
  };
}
