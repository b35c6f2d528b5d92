import { Permission } from '#domain/role/permission.ts';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { accounts } from '../session/accounts.ts';
import { callerOf } from '../caller.ts';
import { invitationMail, outbox } from '../outbox.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { changeablePerson } from './change-people.ts';
import { syncPeople } from '../rostering/sync-people.ts';
import { visiblePeople } from './visible-people.ts';

const managers = [Permission.SORLA_PEOPLE_MANAGE] as const;
const access = {
  resendPinEmail: managers,
  resendAllInvites: managers,
  syncPeopleBulk: managers,
  archivePeopleBulk: managers,
} as const;

export const peopleAdminManager = platformService(PeopleAdminManager, access, school => {
  function invite(people: readonly Person[]) {
    const { pinOf } = accounts(school.region);
    const invited = people.filter(one => one.email && !one.isRegistered && !one.isArchived);
    const mails = invited.map(({ email, hash }) => invitationMail(school, email, pinOf(hash)));
    outbox(school.region).unshift(...mails);
    return {};
  }
  return {
    resendPinEmail: ({ personHash }, context) =>
      invite(visiblePeople(school, callerOf(context)).filter(({ hash }) => hash === personHash)),

    resendAllInvites: (_, context) => invite(visiblePeople(school, callerOf(context))),

    syncPeopleBulk: (request, context) =>
      syncPeople(school, callerOf(context), request, {
        signal: context.signal,
        onCreated: person => request.sendPinEmails && invite([person]),
      }),

    // eslint-disable-next-line @typescript-eslint/require-await -- a stream has to be asynchronous
    async *archivePeopleBulk({ email }, context) {
      const caller = callerOf(context);
      const present = [...school.people.values()].filter(one => one.email && !one.isArchived);
      const hashes = new Map(present.map(one => [one.email, one.hash]));
      const people = email.map(one =>
        changeablePerson(school, caller, hashes.get(one.trim().toLowerCase()) ?? ''),
      );
      for (const person of people) {
        if (person) school.people.set(person.hash, { ...person, isArchived: true });
      }
      for (const [index, person] of people.entries()) {
        if (!person) yield { error: { index, message: 'You may not archive this person' } };
      }
    },
  };
});
