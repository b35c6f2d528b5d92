import { type Person, schoolData } from '../school.ts';

/** The data about a person that only the office sees. */
export interface PersonFile {
  readonly active: boolean;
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

/** Most files contain only the parents' addresses. */
export const personFiles = schoolData(({ people }) => {
  const changed = new Map<string, PersonFile>();

  const fileOf = ({ hash, parentHashes, grade }: Person): PersonFile =>
    changed.get(hash) ?? {
      active: true,
      phoneNumber: '',
      idField1: '',
      idField2: '',
      parentEmail: parentHashes.flatMap(parent => people.get(parent)?.email ?? []),
      parentPhone: [],
      disableParentNotification: false,
      sisInclude: !!grade,
      disabledDm: false,
      asb: false,
    };

  const change = (person: Person, changes: Partial<PersonFile>) =>
    changed.set(person.hash, { ...fileOf(person), ...changes });

  return { fileOf, change };
});
