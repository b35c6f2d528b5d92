export { PointsLeaderboardComponent } from '../leaderboard/points-leaderboard-component.ts';
export { PointsMenuComponent } from '../redeem/points-menu-component.ts';
export { PointsSelectorComponent } from './points-selector-component.ts';
