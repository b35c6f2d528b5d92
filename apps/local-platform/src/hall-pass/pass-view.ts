import type { PersonViewMinimal } from '#generated/person';
import type { Person, School } from '../school.ts';
import type { StoredPass } from './hall-passes.ts';
import { isPassStaff } from './pass-rights.ts';

const withoutId = (view: PersonViewMinimal | undefined) => view && { ...view, studentId: '' };

/**
 * Returns a pass as the caller may see it. Only staff receive ID numbers: at a kiosk, a number is all
 * it takes to act as its owner.
 */
export function passFor(school: School, caller: Person, pass: StoredPass): StoredPass {
  if (isPassStaff(school, caller)) return pass;
  return {
    ...pass,
    recipientPersonView: withoutId(pass.recipientPersonView),
    authorPersonView: withoutId(pass.authorPersonView),
    requestedByPersonView: withoutId(pass.requestedByPersonView),
    approvedByPersonView: withoutId(pass.approvedByPersonView),
    endedByPersonView: withoutId(pass.endedByPersonView),
  };
}

export function withType(school: School, caller: Person, pass: StoredPass) {
  const recipient = school.people.get(pass.recipientPersonView!.personHash);
  return {
    hallPass: passFor(school, caller, pass),
    hallPassType: pass.typeInfo!,
    recipientStudentId: (isPassStaff(school, caller) && recipient?.studentId) || '',
    recipientStudentIdFilename: recipient?.photoFilename ?? '',
  };
}
