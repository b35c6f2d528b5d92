import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { PersonViewMinimal } from '#generated/person';
import { clock } from '../clock.ts';
import { displayNameOf, personView } from '../people/person-view.ts';
import type { Person, School } from '../school.ts';
import { type StoredPass, classFields, typeOf } from './hall-passes.ts';
import { isPassStaff } from './pass-rights.ts';

const withoutId = (view: PersonViewMinimal | undefined) => view && { ...view, studentId: '' };

/** The name of the person who has denied a request. */
export function denierOf({ people }: School, { deniedByHash = '', deniedByPerson }: StoredPass) {
  const person = people.get(deniedByHash);
  return person ? displayNameOf(person) : deniedByPerson;
}

/**
 * Returns a pass with its type and its people as they are now, because their names may change. The
 * class of a later pass follows the bell schedule of its day. Only the student has an ID number in
 * it: the others may work in another school of the district by now.
 */
export function currentPass(school: School, pass: StoredPass): StoredPass {
  const current = (view: PersonViewMinimal | undefined) => {
    const person = school.people.get(view?.personHash ?? '');
    return person ? personView(person) : view;
  };
  const named = (view: PersonViewMinimal | undefined) => withoutId(current(view));
  const start = fromDateTime(pass.startDateTime!);
  return {
    ...pass,
    ...(start > clock.now() && classFields(school, pass.recipientPersonView!.personHash, start)),
    typeInfo: typeOf(school, pass),
    recipientPersonView: current(pass.recipientPersonView),
    authorPersonView: named(pass.authorPersonView),
    requestedByPersonView: named(pass.requestedByPersonView),
    approvedByPersonView: named(pass.approvedByPersonView),
    endedByPersonView: named(pass.endedByPersonView),
    deniedByPerson: denierOf(school, pass),
  };
}

/**
 * Returns a pass as the caller may see it. Only staff receive ID numbers: at a kiosk, a number is all
 * it takes to act as its owner.
 */
export function passFor(school: School, caller: Person, stored: StoredPass): StoredPass {
  const pass = currentPass(school, stored);
  if (isPassStaff(school, caller)) return pass;
  return { ...pass, recipientPersonView: withoutId(pass.recipientPersonView) };
}

export function withType(school: School, caller: Person, pass: StoredPass) {
  const recipient = school.people.get(pass.recipientPersonView!.personHash);
  return {
    hallPass: passFor(school, caller, pass),
    hallPassType: typeOf(school, pass)!,
    recipientStudentId: (isPassStaff(school, caller) && recipient?.studentId) || '',
    recipientStudentIdFilename: recipient?.photoFilename ?? '',
  };
}
