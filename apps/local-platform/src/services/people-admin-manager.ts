/*
 * Mails invitations with PINs to people of a school who haven't registered yet. Both methods start
 * from the people whom the caller may see and pass them to `invite`, which gets each PIN from the
 * region's accounts and puts the mails at the front of its outbox.
 */
import { Permission } from '#domain/role';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { accounts } from '../accounts.ts';
import { callerOf } from '../caller.ts';
import { invitationMail, outbox } from '../outbox.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { visiblePeople } from '../school/visible-people.ts';

const managers = [Permission.SORLA_PEOPLE_MANAGE] as const;
const access = { resendPinEmail: managers, resendAllInvites: managers } as const;

export const peopleAdminManager = platformService(PeopleAdminManager, access, school => {
  function invite(people: readonly Person[]) {
    const { pinOf } = accounts(school.region);
    // Others are skipped without an error, so asking for an unknown hash also gives an empty
    // reply.
    const invited = people.filter(one => one.email && !one.isRegistered && !one.isArchived);
    const mails = invited.map(({ email, hash }) => invitationMail(school, email, pinOf(hash)));
    outbox(school.region).unshift(...mails);
    return {};
  }
  return {
    resendPinEmail: ({ personHash }, context) =>
      invite(visiblePeople(school, callerOf(context)).filter(({ hash }) => hash === personHash)),

    resendAllInvites: (_, context) => invite(visiblePeople(school, callerOf(context))),
  };
});
