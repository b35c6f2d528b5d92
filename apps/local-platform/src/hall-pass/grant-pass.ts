import { create } from '@bufbuild/protobuf';
import { selfGrantedDuration } from '#domain/hall-pass/hall-pass-rules.ts';
import { HallPassSchema } from '#generated/hall_pass';
import { clock } from '../clock.ts';
import { displayNameOf, personView } from '../people/person-view.ts';
import type { School } from '../school.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import { dateTimeOf, hallPasses } from './hall-passes.ts';
import { followClock, setTimes } from './pass-lifecycle.ts';
import { announce } from './pass-notices.ts';
import { refusalsOf } from './pass-rules.ts';

/**
 * Creates the pass that belongs to another record, such as a behavior. Rights aren't checked, and of
 * the rules only whether passes and the type are switched on. Does nothing if the type was deleted.
 * Returns whether the student is out with it.
 */
export function grantPass(
  school: School,
  typeId: number,
  studentHash: string,
  byHash = '',
  source = '',
): boolean {
  if (!typeId || !sorlaSettings(school).featureToggle.hallPassEnabled) return false;
  const { types, passes, newId } = hallPasses(school);
  const type = types.find(({ id }) => id === typeId);
  const student = school.people.get(studentHash);
  if (!type || !student) return false;

  const author = school.people.get(byHash) ?? student;
  const now = clock.now();
  const pass = {
    ...create(HallPassSchema, {
      id: newId(),
      typeId,
      recipientPersonView: personView(student),
      authorPersonView: personView(author),
      createdBy: displayNameOf(author),
      approvalDate: dateTimeOf(now),
    }),
    creatorHash: author.hash,
    source,
  };
  const minutes = selfGrantedDuration(type.defaultHallPassTime, key => getSetting(school, key));
  setTimes(school, pass, now, minutes);
  // These rules ask about no other passes, and a whole grade may be late at once.
  if (refusalsOf(school, pass, 'automatic', []).length) return false;
  passes.push(pass);
  followClock(school, pass);
  announce(school, pass, 'granted', byHash);
  return true;
}
