/** @public */
export { LeaderboardTimeFilter, LeaderboardType } from './leaderboard/leaderboard-filters.ts';
/** @public */
export { PointRewardsService } from './point-rewards-service.ts';
/** @public */
export { POINTS_CHANGED, PointsManagerService } from './points-manager-service.ts';
export { RedeemPointsModalService } from './redeem/redeem-points-modal-service.ts';
