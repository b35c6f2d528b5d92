export { MAX_POINT_AMOUNT, MAX_REWARD_UUID_LENGTH, isPointAmount } from './point-amount.ts';
export {
  PointsHistoryType,
  pointsHistoryLabel,
  toPointsHistoryType,
} from './points-history-type.ts';
export { PointsManagerRoutes } from './points-manager-routes.ts';
export { PointsReportColumn } from './points-report-column.ts';
export { PointsRights } from './points-rights.ts';
