/*
 * Lets those with SORLA_PEOPLE_MANAGE switch single permissions on or off for one person, apart
 * from what the role gives. Both setting and unsetting go through `find`, which settles the
 * person's own school and the caller's right to change them, and then `change`, which stores a new
 * record there. Only permissions that the role's catalogue entry lists as overridable are
 * accepted, and a listener keeps this true when a role changes.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { PermissionOverrideManager } from '#generated/services/permission_override_manager';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { ARCHIVED_REFUSAL, changeablePerson } from '../people/change-people.ts';
import { personRoleChanged, storePerson } from '../people/people-events.ts';
import { schoolOfPerson } from '../people/school-of-person.ts';

// Somebody with another role would keep an override that nobody can see or remove any more.
personRoleChanged.on((school, { after }) => {
  // The record is read again by its hash, because the new one below is spread from it and has to
  // build on what the school holds now.
  const person = school.people.get(after.hash)!;
  const { overridablePermissions } = roleFromType(person.role);
  // Object keys are strings, so an override stored under 7 comes back as "7" and needs `Number`
  // before it can equal an entry of the list.
  const kept = Object.entries(person.permissionOverrides ?? {}).filter(([permission]) =>
    overridablePermissions.some(one => one === Number(permission)),
  );
  storePerson(school, { ...person, permissionOverrides: Object.fromEntries(kept) });
});

const managers = [Permission.SORLA_PEOPLE_MANAGE] as const;
const access = {
  setPermissionOverride: managers,
  unsetPermissionOverride: managers,
  getPermissionOverrides: managers,
} as const;

export const permissionOverrideManager = platformService(
  PermissionOverrideManager,
  access,
  school => {
    /** Returns the person with their school, which super administrators need not have open. */
    function find(caller: Person, hash: string) {
      // This may differ from the `school` that the service was opened for, so checks and storing
      // have to use `home`.
      const home = schoolOfPerson(school, caller, hash);
      const person = changeablePerson(home, caller, hash);
      if (person) return { home, person };
      throw new ConnectError('You may not change this person', Code.PermissionDenied);
    }

    function change(
      { home, person }: ReturnType<typeof find>,
      permission: number,
      value: boolean | undefined,
    ) {
      if (!roleFromType(person.role).overridablePermissions.some(one => one === permission)) {
        throw new ConnectError('This role always has it or never', Code.InvalidArgument);
      }
      // The old entry is taken out in either case. With undefined it stays out, so the role and
      // the grants decide again. False is stored as an entry of its own, which makes
      // `withOverrides` withhold the permission.
      const { [permission]: _, ...others } = person.permissionOverrides ?? {};
      const permissionOverrides = value === undefined ? others : { ...others, [permission]: value };
      if (person.isArchived) throw new ConnectError(ARCHIVED_REFUSAL, Code.FailedPrecondition);
      storePerson(home, { ...person, permissionOverrides });
      return {};
    }

    return {
      setPermissionOverride: ({ personHash, permission, permissionOverride }, context) =>
        change(find(callerOf(context), personHash), permission, permissionOverride),

      unsetPermissionOverride: ({ personHash, permission }, context) =>
        change(find(callerOf(context), personHash), permission, undefined),

      getPermissionOverrides: ({ personHash }, context) => ({
        overridePermissions: find(callerOf(context), personHash).person.permissionOverrides ?? {},
      }),
    };
  },
);
