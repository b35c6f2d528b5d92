import { GroupMemberInfo_Rank } from '#generated/group';
import { SorlaGroup } from '#generated/services/sorla_group';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { parentGroups } from './parent-groups.ts';

const access = { getSorlaGroups: 'signed in' } as const;

export const sorlaGroup = platformService(SorlaGroup, access, school => ({
  getSorlaGroups: (_, context) => ({
    group: parentGroups(school).map(group => ({ ...group, isParent: true })),
    myGroupsRank: Object.fromEntries(
      (callerOf(context).parentGroup ?? []).map(hash => [hash, GroupMemberInfo_Rank.MEMBER]),
    ),
  }),
}));
