export { PointsHistoryType } from './points-history-type.ts';
