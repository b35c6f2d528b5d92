/*
 * Lets people managers invite people again, import them in bulk and archive them by address. Each
 * method takes the caller from the context and limits its work to people this caller may see or
 * change. Invitations go through `invite`, which skips those who can't receive one. Bulk archiving
 * reports problems per entry, so one refusal doesn't stop the others.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { LAST_OWNER_REFUSAL } from '#domain/role-policy/role-policy.ts';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { archivePerson } from './archive-person.ts';
import { ARCHIVED_REFUSAL, DISTRICT_REFUSAL, changeablePerson } from './change-people.ts';
import { invite } from './invitations.ts';
import { takesLastOwner, takesLastSuperAdmin } from './last-owner.ts';
import { syncPeople } from '../rostering/sync-people.ts';
import { isWithinOwnSchools, visiblePeople, visiblePerson } from './visible-people.ts';

const managers = [Permission.SORLA_PEOPLE_MANAGE] as const;
const access = {
  resendPinEmail: managers,
  resendAllInvites: managers,
  syncPeopleBulk: managers,
  archivePeopleBulk: managers,
} as const;

export const peopleAdminManager = platformService(PeopleAdminManager, access, school => ({
  resendPinEmail({ personHash }, context) {
    const person = visiblePerson(school, callerOf(context), personHash);
    // `invite` returns 0 for somebody who has already registered, for example, and that counts as
    // a failure here.
    if (!person || !invite(school, [person]))
      throw new ConnectError('This person cannot be invited', Code.FailedPrecondition);
    return {};
  },

  resendAllInvites(_, context) {
    invite(school, visiblePeople(school, callerOf(context)));
    return {};
  },

  syncPeopleBulk: (request, context) =>
    syncPeople(school, callerOf(context), request, {
      signal: context.signal,
      // Runs for each person the import creates, and sends nothing unless the request asks for it.
      onCreated: person => request.sendPinEmails && invite(school, [person]),
    }),

  // eslint-disable-next-line @typescript-eslint/require-await -- a stream has to be asynchronous
  async *archivePeopleBulk({ email, personHash }, context) {
    const caller = callerOf(context);
    const present = [...school.people.values()].filter(one => one.email && !one.isArchived);
    const hashes = new Map(present.map(one => [one.email, one.hash]));
    // Entries are handled in order, and the owner check reads the school anew each time. If the
    // only two owners are listed, the first is archived and the second refused.
    const refusals = email.map((one, index) => {
      const address = one.trim().toLowerCase();
      // A hash in the same position wins over the address. The address is still compared below, in
      // case it has changed.
      const hash = personHash[index] || (hashes.get(address) ?? '');
      const person = changeablePerson(school, caller, hash);
      if (!person || takesLastSuperAdmin(school, [hash])) return 'You may not archive this person';
      if (person.isArchived) return ARCHIVED_REFUSAL;
      if (person.email !== address) return 'This person has another email address now';
      if (!isWithinOwnSchools(school, caller, person)) return DISTRICT_REFUSAL;
      if (takesLastOwner(school, [hash])) return LAST_OWNER_REFUSAL;
      archivePerson(school, person);
      return undefined;
    });
    // Only refusals are sent, with their position in the request. No message means success.
    for (const [index, message] of refusals.entries()) {
      if (message) yield { error: { index, message } };
    }
  },
}));
