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
import type { Person } from '../school.ts';
import { accountRefusal, changeablePerson, mayChangeAccount } from './change-people.ts';
import { personFiles } from './person-files.ts';

const members = [Permission.ACCOUNT_PROFILE_CHANGE] as const;
const access = { updateProfile: members, updateProfileBirthdate: members } as const;

/**
 * People can change their own profile, and with `SORLA_PEOPLE_MANAGE` also those of others. Without
 * a hash, the calls refer to the caller's own.
 */
export const profile = platformService(Profile, access, school => {
  function find(caller: Person, hash: string): Person | undefined {
    if (!hash || hash === caller.hash) return caller;
    const mayManage = hasPermission(school, caller, Permission.SORLA_PEOPLE_MANAGE);
    return mayManage ? changeablePerson(school, caller, hash) : undefined;
  }

  return {
    updateProfile(request, context) {
      const caller = callerOf(context);
      const person = find(caller, request.personHash);
      const mayRename = hasPermission(school, caller, Permission.ACCOUNT_DISPLAYNAME_CHANGE);
      if (!person || (request.displayName && !mayRename)) {
        return { status: StatusCode.INSUFFICIENT_PERMISSIONS };
      }
      const { displayName, oldPassword, newPassword, newEmail, birthdate, phoneNumber } = request;
      const { accountOf, changeEmail, findByEmail } = accounts(school.region);
      const account = accountOf(person.hash);
      const email = newEmail.trim().toLowerCase();
      const holder = findByEmail(email);
      const changesAccount = !!newPassword || (!!email && email !== person.email);
      if (changesAccount && !mayChangeAccount(school, caller, person)) {
        return { status: StatusCode.ERROR, error: accountRefusal(school, person) };
      }
      if (newPassword && person === caller && oldPassword !== account.password) {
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
      if (phoneNumber) personFiles(school).change(person, { phoneNumber });
      school.people.set(person.hash, {
        ...person,
        ...(displayName && { displayName }),
        ...(birthdate && { birthdate: fromDate(birthdate) }),
      });
      if (email) changeEmail(person.hash, email);
      return {};
    },

    updateProfileBirthdate({ personHash, birthdate }, context) {
      const person = find(callerOf(context), personHash);
      if (!person) throw new ConnectError('You may not change this person', Code.PermissionDenied);
      school.people.set(person.hash, { ...person, birthdate: birthdate && fromDate(birthdate) });
      return {};
    },
  };
});
