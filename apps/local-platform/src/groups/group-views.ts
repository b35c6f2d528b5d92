import { resolveGroupMemberInfoRank } from '#domain/group/group-record.ts';
import { Permission } from '#domain/role/permission.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { bannerOf } from '../libraries/banners.ts';
import { personView } from '../people/person-view.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { groupCategories } from './categories.ts';
import { hasGroupRight, isListedFor } from './group-access.ts';
import { groups, peopleIn, rankOf } from './groups.ts';
import type { SchoolGroup } from './school-group.ts';

function bannerFields(school: School, banner: SchoolGroup['banner']) {
  if (!banner.case) return {};
  if (banner.case === 'bannerAsset') return { bannerImageInfo: imageInfoOf(school, banner.value) };
  const value = bannerOf(school, banner.value);
  return { banner: value ? ({ case: 'bannerObject', value } as const) : banner };
}

/** Returns the `Group` message with the rank of `person`. */
export function groupView(school: School, group: SchoolGroup, person: Person) {
  const { members, pending, files, ownerHash, isPrivate, banner, ...fields } = group;
  return {
    ...fields,
    private: isPrivate,
    ...bannerFields(school, banner),
    categoryName: groupCategories.find(({ id }) => id === group.categoryId)?.name ?? '',
    memberCount: peopleIn(school, group).filter(([, rank]) => rank !== 'PENDING').length,
    currentMemberRank: rankOf(group, person) ?? '',
  };
}

/** Returns the `GetSorlaGroupsResponse` for a person. */
export function groupListView(school: School, person: Person) {
  const listed = [...groups(school).values()].filter(group => isListedFor(school, group, person));
  const ranks = listed.flatMap(group => {
    const rank = resolveGroupMemberInfoRank(rankOf(group, person));
    return rank === undefined ? [] : [[group.hash, rank] as const];
  });
  return {
    group: listed.map(group => groupView(school, group, person)),
    myGroupsRank: Object.fromEntries(ranks),
  };
}

/**
 * People outside a private group receive only its owner and themselves. Only managers receive the
 * requests.
 */
export function groupDetailsView(actor: SchoolActor, group: SchoolGroup) {
  const isShown = {
    OWNER: true,
    MEMBER: hasGroupRight(actor, group, 'seeMembers'),
    PENDING: hasGroupRight(actor, group, 'manageMembers'),
  };
  // Classmates don't receive each other's ID numbers and grades.
  const seesRecords =
    actor.has(Permission.SORLA_PEOPLE_MANAGE) || actor.has(Permission.USER_LIST_VIEW);
  const isOfOwnSchool = isVisibleTo(actor.school, actor.person);
  const member = peopleIn(actor.school, group)
    .filter(([{ hash }, rank]) => isShown[rank] || hash === actor.person.hash)
    .map(([person, rank]) => ({
      person: {
        ...personView(person),
        ...(!(seesRecords && isOfOwnSchool(person)) && { studentId: '', grade: '' }),
      },
      rank: resolveGroupMemberInfoRank(rank)!,
    }));
  return { hash: group.hash, member };
}
