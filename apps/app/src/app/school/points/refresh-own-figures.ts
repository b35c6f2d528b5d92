import { inject } from '@angular/core';
import type { NotificationHandler } from '#app/shared/notifications';
import { StatsService } from '#app/shared/stats';
import { StreamManager } from '#ui/stream-manager';
import { POINTS_CHANGED } from './points-manager-service.ts';

/** Brings the open page up to date when the user receives points, a behavior or a consequence. */
export const refreshOwnFigures: NotificationHandler = () => {
  inject(StatsService).refreshUserStats();
  void inject(StreamManager).restartStreams(POINTS_CHANGED);
};
