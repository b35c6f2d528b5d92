import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import {
  resolveGroupMemberInfoRank,
  resolveMyGroupStatusRank,
} from '#domain/group/group-record.ts';
import { hasFixedSchools, mayLeaveGroup } from '#domain/group/school-choice.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaGroup } from '#generated/services/sorla_group';
import { callerOf } from '../caller.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { Person } from '../school.ts';
import { groupDetailsView } from './group-views.ts';
import { findRankAfterJoin, hasGroupRight, requireGroup, schoolCountOf } from './group-access.ts';
import { handOver, rankOf, setRank } from './groups.ts';
import { announceRequest, settleRequest } from './join-request-notice.ts';
import type { Rank, SchoolGroup } from './school-group.ts';

/** A person and their new rank. Undefined removes them. */
type Change = readonly [personHash: string, rank: Rank | undefined];

/** Checks all changes before it applies the first one. */
function changeMembers(actor: SchoolActor, group: SchoolGroup, changes: readonly Change[]) {
  const { school, person: caller } = actor;
  const newOwners = changes.filter(([, rank]) => rank === 'OWNER').map(([hash]) => hash);
  if (newOwners.length > 1) throw new ConnectError('A group has one owner', Code.InvalidArgument);
  const [ownerHash = group.ownerHash] = newOwners;

  for (const [hash, rank] of changes) {
    const person = school.people.get(hash);
    const isReachable = person && (rankOf(group, person) ?? visiblePerson(school, caller, hash));
    if (!isReachable) throw new ConnectError('No such person', Code.NotFound);
    if (hash === ownerHash && (!rank || rank === 'PENDING')) {
      throw new ConnectError('The owner cannot leave the group', Code.FailedPrecondition);
    }
    if (!group.isParent) continue;
    const member = actorOf(school, person);
    // Only administrators of all schools can change the schools of another administrator.
    requireRight(
      actor.has(Permission.GROUP_ALLOW_ANY_PARENT_GROUP) ||
        !hasFixedSchools(member, schoolCountOf(member)),
    );
    const isLeaving =
      hash === caller.hash &&
      person.parentGroup?.includes(group.hash) &&
      !['MEMBER', 'OWNER'].includes(rank ?? '');
    requireRight(!isLeaving || mayLeaveGroup(actor, group, schoolCountOf(actor)));
  }
  handOver(school, group, ownerHash);
  for (const [hash, rank] of changes) {
    if (hash !== ownerHash && rank !== 'OWNER') setRank(school, group, hash, rank);
  }
  for (const [hash] of changes) settleRequest(school, group, hash);
  return detailsAfterChange(actor, group);
}

/** Joining or leaving a school replaces the caller's record, so read it again. */
function detailsAfterChange({ school, person }: SchoolActor, group: SchoolGroup) {
  const actor = actorOf(school, school.people.get(person.hash)!);
  return { groupDetails: groupDetailsView(actor, group) };
}

const access = {
  join: [Permission.CONTENT_GROUP_ENABLED],
  cancelJoin: 'signed in',
  acceptMember: 'signed in',
  declineMember: 'signed in',
  removeMember: 'signed in',
  addMembers: 'signed in',
  updateMembers: 'signed in',
} as const;

export const groupMemberCalls = platformService(SorlaGroup, access, school => {
  function manage(context: HandlerContext, groupHash: string, changes: readonly Change[]) {
    const actor = actorOf(school, callerOf(context));
    return changeMembers(actor, requireGroup(actor, groupHash, 'manageMembers'), changes);
  }

  const decide =
    (rank: Rank | undefined) =>
    (request: { sorlaGroupHash: string; personMemberHash: string }, context: HandlerContext) => {
      const actor = actorOf(school, callerOf(context));
      const group = requireGroup(actor, request.sorlaGroupHash, 'manageMembers');
      if (!group.pending.has(request.personMemberHash)) {
        throw new ConnectError('The request has been answered', Code.FailedPrecondition);
      }
      return changeMembers(actor, group, [[request.personMemberHash, rank]]);
    };

  const wireRank = (group: SchoolGroup, { hash }: Person) =>
    resolveGroupMemberInfoRank(rankOf(group, school.people.get(hash)!))!;

  return {
    join({ sorlaGroupHash }, context) {
      const actor = actorOf(school, callerOf(context));
      const group = requireGroup(actor, sorlaGroupHash);
      if (!rankOf(group, actor.person)) {
        const rank = findRankAfterJoin(actor, group);
        requireRight(!!rank);
        setRank(school, group, actor.person.hash, rank);
        if (rank === 'PENDING') announceRequest(school, group, actor.person);
      }
      return { myGroupsRank: wireRank(group, actor.person), ...detailsAfterChange(actor, group) };
    },

    cancelJoin({ sorlaGroupHash }, context) {
      const actor = actorOf(school, callerOf(context));
      if (!requireGroup(actor, sorlaGroupHash).pending.delete(actor.person.hash)) {
        throw new ConnectError('No such request', Code.NotFound);
      }
      return {};
    },

    acceptMember: decide('MEMBER'),
    declineMember: decide(undefined),

    removeMember({ sorlaGroupHash, personMemberHash, memberHash }, context) {
      const actor = actorOf(school, callerOf(context));
      const group = requireGroup(actor, sorlaGroupHash);
      const hashes = [personMemberHash, ...memberHash].filter(Boolean);
      const isLeaving = hashes.every(hash => hash === actor.person.hash);
      requireRight(isLeaving || hasGroupRight(actor, group, 'manageMembers'));
      return changeMembers(
        actor,
        group,
        hashes.map(hash => [hash, undefined]),
      );
    },

    addMembers: ({ sorlaGroupHash, personMemberHash }, context) =>
      manage(
        context,
        sorlaGroupHash,
        personMemberHash.map(hash => [hash, 'MEMBER']),
      ),

    updateMembers: ({ sorlaGroupHash, newMembers, newMemberRank, membersToRemove }, context) =>
      manage(context, sorlaGroupHash, [
        ...newMembers.map((hash): Change => [hash, 'MEMBER']),
        ...Object.entries(newMemberRank).map(([hash, rank]): Change => {
          const newRank = resolveMyGroupStatusRank(rank) as Rank | undefined;
          if (!newRank) throw new ConnectError('No such rank', Code.InvalidArgument);
          return [hash, newRank];
        }),
        ...membersToRemove.map((hash): Change => [hash, undefined]),
      ]),
  };
});
