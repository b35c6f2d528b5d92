import { isStaffRole } from '#domain/role/staff-roles.ts';
import { type Person, schoolData } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { addressReleased, personEmailChanged } from './people-events.ts';

/** The data that the office keeps about a person, in addition to what everybody sees. */
export interface PersonFile {
  readonly phoneNumber: string;
  readonly idField1: string;
  readonly idField2: string;
  readonly parentEmail: readonly string[];
  readonly parentPhone: readonly string[];
  readonly disableParentNotification: boolean;
  readonly sisInclude: boolean;
  readonly disabledDm: boolean;
  readonly asb: boolean;
}

/** Returns the made-up phone number of a parent, which is the same after a restart. */
const phoneNumberOf = (hash: string): string =>
  `(608) 555-0${100 + createRandom(`${hash} phone`).below(100)}`;

/** Most files contain only the parents' current addresses and phone numbers. */
export const personFiles = schoolData(({ people }) => {
  /** Only what the school has changed, so that the rest follows the parents. */
  const changed = new Map<string, Partial<PersonFile>>();

  const phoneOfParent = (hash: string) => changed.get(hash)?.phoneNumber || phoneNumberOf(hash);

  function fileOf({ hash, parentHashes, grade }: Person): PersonFile {
    const parents = parentHashes
      .flatMap(parent => people.get(parent) ?? [])
      .filter(({ isArchived }) => !isArchived);
    return {
      phoneNumber: '',
      idField1: '',
      idField2: '',
      parentEmail: parents.flatMap(({ email }) => email || []),
      parentPhone: parents.map(({ hash: parent }) => phoneOfParent(parent)),
      disableParentNotification: false,
      sisInclude: !!grade,
      disabledDm: false,
      asb: false,
      ...changed.get(hash),
    };
  }

  /**
   * Returns each number once, without those of parents who have left. The school may have entered
   * them itself, in any format.
   */
  function phonesForTexts(student: Person): string[] {
    const digitsOf = (phone: string) => phone.replace(/\D/g, '').slice(-10);
    const phonesOf = (isPresent: boolean) =>
      student.parentHashes
        .filter(hash => (people.get(hash)?.isArchived === false) === isPresent)
        .map(hash => digitsOf(phoneOfParent(hash)));
    const [present, gone] = [phonesOf(true), phonesOf(false)];
    const phones = new Map(fileOf(student).parentPhone.map(phone => [digitsOf(phone), phone]));
    for (const digits of gone) if (!present.includes(digits)) phones.delete(digits);
    return [...phones.values()];
  }

  const change = ({ hash }: Person, changes: Partial<PersonFile>) =>
    changed.set(hash, { ...changed.get(hash), ...changes });

  /** Follows a parent whom the school has entered by their address. */
  function replaceParentEmail(before: string, after: string): void {
    for (const [hash, file] of changed) {
      const addresses = (file.parentEmail ?? []).map(one => one.toLowerCase());
      if (!addresses.includes(before)) continue;
      const others = addresses.filter(one => ![before, after].includes(one));
      changed.set(hash, { ...file, parentEmail: [...others, ...(after ? [after] : [])] });
    }
  }

  return { fileOf, phonesForTexts, change, replaceParentEmail };
});

/** Children may have the address of their parents in their own record. */
const mayBeParent = ({ role }: Person) => role === 'PARENT' || isStaffRole(role);

personEmailChanged.on((school, { before, after }) => {
  if (before.email && mayBeParent(before))
    personFiles(school).replaceParentEmail(before.email, after.email);
});
addressReleased.on((school, { before, after }) => {
  // Of the people outside the staff, only members of a family get the same address.
  const isInFamily = after && !isStaffRole(after.role);
  if (mayBeParent(before) && !isInFamily) personFiles(school).replaceParentEmail(before.email, '');
});
