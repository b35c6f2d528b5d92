/*
 * Serves the leaderboards for teams and people, their CSV export, and the call that restarts them.
 * Each board call takes the entries of the requested period, sums them all for the total, and
 * ranks them only if the caller may see the rows. The export goes through the same two board
 * functions as the screens, so it can't show more than they do. Nothing is cached here: a reset
 * moves the starting point that the next board call reads.
 */
import type { HandlerContext } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { PointsManager } from '#generated/services/points_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { callerOf } from '../caller.ts';
import { assets } from '../file-upload/assets.ts';
import { bannerOf } from '../libraries/banners.ts';
import { exportFile } from '../lists/export-file.ts';
import { personFields } from '../people/person-view.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import {
  type BoardPeriod,
  boardEntries,
  rankPeople,
  rankTeams,
  resetBoards,
} from './leaderboards.ts';
import { sumPoints } from './points-entry.ts';
import { type Team, activeTeams } from './teams.ts';

/**
 * Being signed in is enough to call these, because maySeeRows decides within each call whether the
 * rows are included.
 */
const access = {
  teamLeaderboard: 'signed in',
  personLeaderboard: 'signed in',
  exportLeaderboard: 'signed in',
} as const;

/**
 * The part of a request that selects the period. The board and export requests all fit it, so they
 * can share the functions below.
 */
interface BoardRequest {
  readonly filter: { readonly case: BoardPeriod | undefined };
}

/**
 * A request without a filter gets the board for the current month.
 */
const periodOf = ({ filter }: BoardRequest): BoardPeriod => filter.case ?? 'month';

export const leaderboardCalls = platformService(PointsManager, access, school => {
  /**
   * Clients request both kinds of leaderboards. One that is switched off returns only its total.
   */
  const maySeeRows = (
    kind: 'PBIS_TEAM_POINTS' | 'PBIS_INDIVIDUAL_POINTS',
    context: HandlerContext,
  ) =>
    (getSetting(school, 'FEATURE_TRACKING_PUBLIC_LEADERBOARD') && getSetting(school, kind)) ||
    hasPermission(school, callerOf(context), Permission.POINTS_VIEW_REPORTS);

  // The total comes from the entries and not from the rows, so it stays correct when the rows are
  // withheld.
  function teamBoard(request: BoardRequest, context: HandlerContext) {
    const entries = boardEntries(school, periodOf(request));
    const isShown = maySeeRows('PBIS_TEAM_POINTS', context);
    const rows = isShown ? rankTeams(activeTeams(school), entries) : [];
    return { totalPoints: sumPoints(entries), rows };
  }

  // The total also counts entries that no row shows, such as those given to a team. With 10 points
  // for a person and 5 for a team, it is 15 while the rows add up to 10.
  function personBoard(request: BoardRequest, context: HandlerContext) {
    const entries = boardEntries(school, periodOf(request));
    const isShown = maySeeRows('PBIS_INDIVIDUAL_POINTS', context);
    // The caller is the viewer, so two people can get different rows for the same period.
    const rows = isShown ? rankPeople(school, callerOf(context), entries) : [];
    return { totalPoints: sumPoints(entries), rows };
  }

  // Lists accept any path, and an invalid picture must not make the call fail.
  const imageOf = ({ assetPath, bannerHash }: Team) =>
    assets(school).has(assetPath)
      ? { size: { raw: { path: assetPath } } }
      : bannerOf(school, bannerHash)?.image;

  return {
    teamLeaderboard(request, context) {
      const { totalPoints, rows } = teamBoard(request, context);
      const items = rows.map(({ team, points }) => {
        const image = imageOf(team);
        return { id: team.id, name: team.name, color: team.color, points, ...(image && { image }) };
      });
      return { totalPoints, items };
    },

    personLeaderboard(request, context) {
      const { totalPoints, rows } = personBoard(request, context);
      const items = rows.map(({ person, points, teamNames }) => ({
        // Every student can read the leaderboard, so these fields are removed.
        person: { ...personFields(person), studentId: '', grade: '', filename: '' },
        points,
        teamNames,
      }));
      return { totalPoints, items };
    },

    // A caller who may not see the rows gets a file with only the header line. Any report other
    // than the one for teams exports people.
    exportLeaderboard(request, context) {
      if (request.report.case === 'team') {
        return exportFile(`team_leaderboard_${periodOf(request)}.csv`, [
          ['Team', 'Points'],
          ...teamBoard(request, context).rows.map(({ team, points }) => [team.name, points]),
        ]);
      }
      return exportFile(`leaderboard_${periodOf(request)}.csv`, [
        ['Name', 'Teams', 'Points'],
        ...personBoard(request, context).rows.map(row => [
          row.name,
          row.teamNames.join(', '),
          row.points,
        ]),
      ]);
    },
  };
});

/**
 * A separate service object, because resetPoints belongs to SorlaManager while the calls above
 * belong to PointsManager. The router merges it with other implementations of SorlaManager.
 */
export const resetPointsCall = platformService(
  SorlaManager,
  { resetPoints: [Permission.SORLA_ACCOUNT_MANAGE] },
  school => ({
    resetPoints() {
      resetBoards(school);
      return {};
    },
  }),
);
