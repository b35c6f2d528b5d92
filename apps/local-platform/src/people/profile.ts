import { Code, ConnectError } from '@connectrpc/connect';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { findPasswordError } from '#domain/password/find-password-error.ts';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { Profile } from '#generated/services/profile';
import { hasPermission } from '../roles/permissions-of.ts';
import { accounts } from '../session/accounts.ts';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import type { Member } from '../region.ts';
import type { Person } from '../school.ts';
import {
  ARCHIVED_REFUSAL,
  accountRefusal,
  changeablePerson,
  mayChangeAccount,
} from './change-people.ts';
import { storePerson } from './people-events.ts';
import { personFiles } from './person-files.ts';
import { schoolOfPerson } from './school-of-person.ts';

const members = [Permission.ACCOUNT_PROFILE_CHANGE] as const;
const access = { updateProfile: members, updateProfileBirthdate: members } as const;

/**
 * People can change their own profile, and with `SORLA_PEOPLE_MANAGE` also those of others. Without
 * a hash, the calls refer to the caller's own.
 */
export const profile = platformService(Profile, access, school => {
  function find(caller: Person, personHash: string): Member | undefined {
    const hash = personHash || caller.hash;
    const home = schoolOfPerson(school, caller, hash);
    const mayManage = hasPermission(school, caller, Permission.SORLA_PEOPLE_MANAGE);
    const person =
      hash === caller.hash
        ? home.people.get(hash)
        : mayManage && changeablePerson(home, caller, hash);
    return person ? { school: home, person } : undefined;
  }

  return {
    updateProfile(request, context) {
      const caller = callerOf(context);
      const found = find(caller, request.personHash);
      const mayRename = hasPermission(school, caller, Permission.ACCOUNT_DISPLAYNAME_CHANGE);
      if (!found || (request.displayName && !mayRename)) {
        return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
      }
      const { school: home, person } = found;
      if (person.isArchived) return { status: StatusCode.ERROR, error: ARCHIVED_REFUSAL };
      const { displayName, oldPassword, newPassword, newEmail, birthdate, phoneNumber } = request;
      const { accountOf, changeEmail, findByEmail } = accounts(school.region);
      const account = accountOf(person.hash);
      const email = newEmail.trim().toLowerCase();
      const holder = findByEmail(email);
      const changesAccount = !!newPassword || (!!email && email !== person.email);
      if (changesAccount && !mayChangeAccount(home, caller, person)) {
        return { status: StatusCode.ERROR, error: accountRefusal(home, person) };
      }
      if (newPassword && person.hash === caller.hash && oldPassword !== account.password) {
        return { status: StatusCode.ERROR, error: 'The current password is not right' };
      }
      if (newPassword && findPasswordError(newPassword)) {
        return {
          status: StatusCode.ERROR,
          error: 'The new password does not meet the requirements',
        };
      }
      if (holder && holder !== person.hash) {
        return { status: StatusCode.ERROR, error: 'This email address belongs to another person' };
      }
      if (newPassword) account.password = newPassword;
      if (phoneNumber) personFiles(home).change(person, { phoneNumber });
      storePerson(home, {
        ...person,
        ...(displayName && { displayName }),
        ...(birthdate && { birthdate: fromDate(birthdate) }),
      });
      if (email) changeEmail(person.hash, email);
      return {};
    },

    updateProfileBirthdate({ personHash, birthdate }, context) {
      const found = find(callerOf(context), personHash);
      if (!found) throw new ConnectError('You may not change this person', Code.PermissionDenied);
      const { school: home, person } = found;
      if (person.isArchived) throw new ConnectError(ARCHIVED_REFUSAL, Code.FailedPrecondition);
      storePerson(home, { ...person, birthdate: birthdate && fromDate(birthdate) });
      return {};
    },
  };
});
