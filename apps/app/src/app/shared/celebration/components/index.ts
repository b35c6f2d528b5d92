export { PointsHistoryIconComponent } from './points-history-icon-component.ts';
export { PointsHistoryItemComponent } from './points-history-item-component.ts';
