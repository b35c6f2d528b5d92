import { Permission } from '#domain/role/permission.ts';
import { LAST_OWNER_REFUSAL } from '#domain/role-policy/role-policy.ts';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { accounts } from '../session/accounts.ts';
import { callerOf } from '../caller.ts';
import { invitationMail, outbox } from '../outbox.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { archivePerson } from './archive-person.ts';
import { changeablePerson } from './change-people.ts';
import { takesLastOwner, takesLastSuperAdmin } from './last-owner.ts';
import { syncPeople } from '../rostering/sync-people.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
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
    const mails = invited.map(({ email, hash }) =>
      invitationMail(sorlaRecord(school), email, pinOf(hash)),
    );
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
    async *archivePeopleBulk({ email, personHash }, context) {
      const caller = callerOf(context);
      const present = [...school.people.values()].filter(one => one.email && !one.isArchived);
      const hashes = new Map(present.map(one => [one.email, one.hash]));
      const refusals = email.map((one, index) => {
        const hash = hashes.get(one.trim().toLowerCase()) ?? '';
        if (personHash[index] && personHash[index] !== hash)
          return 'This person has another email address now';
        const person = changeablePerson(school, caller, hash);
        if (!person || takesLastSuperAdmin(school, [hash]))
          return 'You may not archive this person';
        if (takesLastOwner(school, [hash])) return LAST_OWNER_REFUSAL;
        archivePerson(school, person);
        return undefined;
      });
      for (const [index, message] of refusals.entries()) {
        if (message) yield { error: { index, message } };
      }
    },
  };
});
