import { isReachable } from '../notifications/is-reachable.ts';
import { invitationMail, outbox } from '../outbox.ts';
import type { Person, School } from '../school.ts';
import { accounts } from '../session/accounts.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';

/** Returns the people who can receive an invitation, and join with the PIN in it. */
export const invitable = (school: School, people: readonly Person[]): Person[] =>
  people.filter(
    ({ email, hash, isRegistered }) =>
      email && !isRegistered && isReachable(school, hash, 'invitation'),
  );

/** Sends an invitation to those of these people who can receive one. Returns how many were sent. */
export function invite(school: School, people: readonly Person[]): number {
  const { pinOf } = accounts(school.region);
  const mails = invitable(school, people).map(({ email, hash }) =>
    invitationMail(sorlaRecord(school), email, pinOf(hash)),
  );
  outbox(school.region).unshift(...mails);
  return mails.length;
}
