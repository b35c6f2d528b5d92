export type { CelebrationData } from './celebration.ts';
export { BadgeDialogService, PointsDialogService } from './celebration-services.ts';
