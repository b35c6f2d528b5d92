/*
 * Lets staff give and take points, and lets people read their own totals, ranks and history. Both
 * ways of changing points run through one function, which validates the request, finds the
 * recipients and writes an award for each of them to the ledger. The reading calls first determine
 * whose points are meant, then calculate the answer from the ledger's entries, so no totals have
 * to be kept up to date. Archiving and resetting change that same ledger directly.
 */
import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { RemovePointsRequest } from '#generated/points';
import { PointsManager } from '#generated/services/points_manager';
import { callerOf } from '../caller.ts';
import { escapeHtml } from '../escape-html.ts';
import { presentMembers } from '../membership-list/membership-lists.ts';
import { presentPeople } from '../people/present-people.ts';
import { platformService } from '../platform-service.ts';
import { historyItem } from './history-item.ts';
import { requireRight } from '../roles/actor-of.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { boardEntries, rankOf, rankPeople, rankTeams } from './leaderboards.ts';
import { allEntries, award, ledger, resetLedger } from './ledger.ts';
import { archiveRecords, checkAmount, findPointsOwner } from './points-access.ts';
import { newestFirst, sumPoints } from './points-entry.ts';
import { redeemablePoints, redemptions } from './redemptions.ts';
import { activeTeams, allTeams } from './teams.ts';

/**
 * Only addPoints checks against this list. Removed points are recorded with an empty category.
 */
const CATEGORIES = [
  'Academics',
  'Athletics',
  'Attendance',
  'Citizenship',
  'School spirit',
  'Other',
];

const access = {
  addPoints: PointsRights.ALLOCATE,
  removePoints: PointsRights.ALLOCATE,
  getPointCategories: PointsRights.ALLOCATE,
  getTeams: 'signed in',
  getProfilePointsSummary: 'signed in',
  getProfilePointsHistory: 'signed in',
  archivePointAction: [Permission.POINTS_MANAGE],
  resetSorlaPointsHistory: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

/**
 * Fits the requests of both addPoints and removePoints, of which only the former has a category.
 */
type PointsRequest = PlainMessage<RemovePointsRequest> & { readonly category?: string };

const invalid = (message: string) => new ConnectError(message, Code.InvalidArgument);

export const pointsCalls = platformService(PointsManager, access, school => {
  // Finds only what was given to the person directly. Points for their teams carry a teamId and no
  // hash, so they don't count here.
  const entriesOf = (hash: string) => allEntries(school).filter(one => one.personHash === hash);

  function recipientsOf({ teamId, personHash }: PointsRequest, context: HandlerContext) {
    // Both sides are equal when both or neither are given: a team with two people compares false
    // with false, and an empty request true with true. Either case is refused.
    if (!teamId === !personHash.length) throw invalid('Choose either a team or people');
    if (teamId) {
      // A team that exists but isn't active is treated like one that doesn't exist.
      if (activeTeams(school).some(({ id }) => id === teamId))
        return { recipients: [{ teamId }], gone: [] };
      throw new ConnectError('There is no such team', Code.NotFound);
    }
    // People who are gone don't stop the call. The others get their points, and the reply lists
    // the missing hashes so that the client can tell.
    const { people, gone } = presentPeople(school, callerOf(context), personHash);
    return { recipients: people.map(({ hash }) => ({ personHash: hash })), gone };
  }

  /** Checks everything first, so that a refused call changes nobody's points. */
  function give(request: PointsRequest, sign: 1 | -1, context: HandlerContext) {
    const { pointValue, category = '' } = request;
    const reason = request.reason.trim();
    // Without this check, award would skip every recipient silently when the module is off, and
    // the call would seem to have worked.
    requireRight(sorlaSettings(school).featureToggle.trackingEnabled);
    // Checks the amount before the sign is applied, so removals have the same range as awards.
    // Removing 5 arrives as 5 and is stored as -5.
    checkAmount(pointValue);
    if (!reason) throw invalid('A reason is required');
    const given = { points: sign * pointValue, reason, category, issuedBy: callerOf(context).hash };
    const { recipients, gone } = recipientsOf(request, context);
    // One entry is written per recipient. A team gets a single entry of its own, not one for each
    // member.
    for (const recipient of recipients) {
      award(school, { ...recipient, ...given, type: PointsHistoryType.CUSTOM });
    }
    return { gonePeopleHashes: gone.map(({ personHash }) => personHash) };
  }

  return {
    addPoints(request, context) {
      if (!CATEGORIES.includes(request.category)) throw invalid('There is no such category');
      return give(request, 1, context);
    },

    removePoints: (request, context) => give(request, -1, context),

    getPointCategories: () => ({ categories: CATEGORIES }),

    getTeams: ({ activeOnly }) => ({
      teams: (activeOnly ? activeTeams(school) : allTeams(school)).map(team => ({
        teamId: team.id,
        teamName: team.name,
        teamIcon: team.assetPath,
        teamColor: team.color,
        memberCount: presentMembers(school, team).length,
      })),
    }),

    /** The total covers all time, and the ranks are those on the leaderboards for the year. */
    getProfilePointsSummary({ personHash }, context) {
      // An empty hash means the caller. For somebody else's hash, this fails unless the caller has
      // the permission and can see that person.
      const owner = findPointsOwner(school, context, personHash);
      // Ranks are looked up on boards calculated for the owner as the viewer, not for the caller.
      // Points of 30, 20 and 20 give the ranks 1, 2 and 2, and an owner without a row gets 0. With
      // several teams, the one placed highest counts.
      const year = boardEntries(school, 'year');
      return {
        totalPoints: sumPoints(entriesOf(owner.hash)),
        redeemablePoints: redeemablePoints(school, owner.hash),
        rank: rankOf(rankPeople(school, owner, year), ({ person }) => person.hash === owner.hash),
        teamRank: rankOf(rankTeams(activeTeams(school), year), ({ team }) =>
          team.members.includes(owner.hash),
        ),
      };
    },

    getProfilePointsHistory({ personHash, limit, offset }, context) {
      // Sorting in place is harmless, because entriesOf returns a new array. A limit of 0 means no
      // limit: offset 20 with limit 10 returns the items 20 to 29, and with limit 0 everything
      // from 20 on.
      const page = entriesOf(findPointsOwner(school, context, personHash).hash)
        .sort(newestFirst)
        .slice(offset, limit ? offset + limit : undefined);
      // The history in a profile shows the reason as HTML.
      const history = page.map(one => ({
        ...historyItem(school, one),
        reason: escapeHtml(one.reason),
      }));
      return { history };
    },

    // Deletes from the ledger's own map, so totals, ranks and reports lose these points at once.
    archivePointAction: ({ ids }, context) =>
      archiveRecords(school, context, ledger(school).entries, ids),

    resetSorlaPointsHistory() {
      resetLedger(school);
      // Without their points, people who have bought rewards would otherwise have a negative
      // balance.
      redemptions(school).byId.clear();
      return {};
    },
  };
});
