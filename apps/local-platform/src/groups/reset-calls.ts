import { Permission } from '#domain/role/permission.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { deleteGroup } from './delete-group.ts';
import { groups } from './groups.ts';

const access = {
  resetGroups: [Permission.SORLA_ACCOUNT_MANAGE],
  resetGroupsMembers: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

/**
 * The schools of a district and their people aren't reset, because everybody's rights depend on
 * them.
 */
export const groupResets = platformService(SorlaManager, access, school => {
  const ordinaryGroups = () => [...groups(school).values()].filter(({ isParent }) => !isParent);
  return {
    resetGroups(_request, context) {
      for (const { hash } of ordinaryGroups()) deleteGroup(school, hash, callerOf(context));
      return {};
    },

    /** Removes all members except the owners. */
    resetGroupsMembers() {
      for (const { members, pending } of ordinaryGroups()) {
        members.clear();
        pending.clear();
      }
      return {};
    },
  };
});
