import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { StudentIdPresetSize } from '#domain/student-id/student-id-image-path.ts';
import { StudentIdRights } from '#domain/student-id/student-id-rights.ts';
import { StudentIdManager } from '#generated/services/student_id_manager';
import { admit, callerOf } from '../caller.ts';
import { changeablePerson } from '../people/change-people.ts';
import { directoryOf } from '../people/directory-of.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { readDeltas } from '../read-deltas.ts';
import type { Person, School } from '../school.ts';
import { changeMarks } from './id-marks.ts';
import { idPhotoFiles, isPhotoNameOf, setPhoto } from './id-photos.ts';
import { idCard } from './id-view.ts';

const { ADMINISTER_STUDENT_ID, ID_CHANGE_OWN_PHOTO } = Permission;

/** The rights depend on the ID, so the calls check them. */
const access = {
  readStudentId: 'signed in',
  updateStudentId: [ADMINISTER_STUDENT_ID, ID_CHANGE_OWN_PHOTO],
  deleteStudentIdImage: [ADMINISTER_STUDENT_ID, ID_CHANGE_OWN_PHOTO],
} as const;

type Identity = Partial<
  Record<'studentIdNumber' | 'displayName' | 'firstName' | 'lastName', string>
>;

export const studentIdManager = platformService(StudentIdManager, access, school => {
  function holderOf(
    hash: string,
    context: HandlerContext,
    othersNeed: Parameters<typeof admit>[1],
  ) {
    const caller = callerOf(context);
    if (!hash || hash === caller.hash) return caller;
    admit(context, othersNeed);
    const person = visiblePerson(school, caller, hash);
    if (!person) throw new ConnectError('There is no such person', Code.NotFound);
    return person;
  }

  return {
    readStudentId: ({ personHash }, context) =>
      idCard(school, holderOf(personHash, context, StudentIdRights.VIEW_OTHERS)),

    updateStudentId({ personHash, fileName, active, tempPhoto, printId, ...rest }, context) {
      const caller = callerOf(context);
      const person = holderOf(personHash, context, [ADMINISTER_STUDENT_ID]);
      const marks = readDeltas({ active, tempPhoto, printId });
      const identity: Identity = readDeltas(rest);
      if (Object.keys({ ...marks, ...identity }).length) admit(context, [ADMINISTER_STUDENT_ID]);

      const photo = fileName?.newString ?? '';
      if (photo) expectUploaded(school, person, photo);
      if (Object.keys(identity).length) changeIdentity(school, caller, person, identity);
      if (photo) setPhoto(school, person.hash, photo);
      // A photo that a student has chosen has to be approved by the office.
      const isTemporary = !!photo && person === caller && caller.role.startsWith('STUDENT');
      changeMarks(school, person, { ...(isTemporary && { tempPhoto: true }), ...marks });
      return {};
    },

    deleteStudentIdImage({ personHash }, context) {
      const person = holderOf(personHash, context, [ADMINISTER_STUDENT_ID]);
      setPhoto(school, person.hash, undefined);
      changeMarks(school, person, { tempPhoto: false });
      return {};
    },
  };
});

/** Without this check, people could use the photo of somebody else by sending its name. */
function expectUploaded(school: School, { hash }: Person, name: string): void {
  if (isPhotoNameOf(hash, name) && idPhotoFiles.read(school, [StudentIdPresetSize.RAW, name]))
    return;
  throw new ConnectError('This photo was not uploaded for this person', Code.InvalidArgument);
}

function changeIdentity(school: School, caller: Person, person: Person, identity: Identity): void {
  if (!changeablePerson(school, caller, person.hash)) {
    throw new ConnectError('You may not change this person', Code.PermissionDenied);
  }
  const { studentIdNumber: studentId = person.studentId, ...names } = identity;
  const holder = directoryOf(school).findById(studentId);
  if (holder && holder.hash !== person.hash) {
    throw new ConnectError('This ID number belongs to another person', Code.AlreadyExists);
  }
  const given = Object.entries(names).filter(([, name]) => name.trim());
  school.people.set(person.hash, { ...person, ...Object.fromEntries(given), studentId });
}
