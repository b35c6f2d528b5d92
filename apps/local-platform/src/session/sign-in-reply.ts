/*
 * Records a sign-in and builds the answer from it. The school becomes the one that is open for the
 * person in its region, the person's record gets the time of the sign-in, and the count of the
 * account rises. The answer then joins data of the school, the person and the account. Because it
 * changes state, every call counts as another login.
 */
import { toDate } from '#domain/date/proto-date-converters.ts';
import { StatusCode } from '#generated/common';
import { clock } from '../clock.ts';
import { accounts } from './accounts.ts';
import { type Member, mayWorkIn } from '../region.ts';
import { writeToken } from '../tokens.ts';
import { wantsMessages } from '../messaging/may-message.ts';
import { personFiles } from '../people/person-files.ts';
import { personView } from '../people/person-view.ts';
import { sorlaInfo } from '../sorla/sorla-record.ts';

/** Opens the school to which somebody has signed in, and returns the answer. */
export function signInReply({ school, person: { hash } }: Member) {
  const { region } = school;
  region.openSchools.set(hash, school);
  const person = { ...school.people.get(hash)!, signedInAt: clock.now() };
  school.people.set(hash, person);
  const account = accounts(region).accountOf(hash);
  // The order of the properties matters: `logins` raises the count before `showRateApp` reads it.
  // With 3 earlier logins the count becomes 4, so the fourth sign-in is the first that gives
  // `true`.
  return {
    status: StatusCode.OK,
    customAuthToken: writeToken({ country: region.country, personHash: hash }),
    personViewMinimal: personView(person),
    sorlaInfo: sorlaInfo(school),
    userSorlas: region.schools.filter(one => mayWorkIn(one, hash)).map(sorlaInfo),
    accountRoleType: person.role,
    email: person.email,
    accountCreated: toDate(person.joined),
    logins: ++account.logins,
    dmPersonalPreference: wantsMessages(school, person),
    disabledDm: personFiles(school).fileOf(person).disabledDm,
    ftueScreens: [...account.seenScreens],
    // New users aren't asked to rate the application yet.
    showRateApp: account.logins > 3,
  };
}
