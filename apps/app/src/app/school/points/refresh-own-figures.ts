import { inject } from '@angular/core';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';
import { StatsService } from '#app/shared/stats/stats-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { POINTS_CHANGED } from './points-manager-service.ts';

/** Updates the open page when the user receives points, a behavior or a consequence. */
export const refreshOwnFigures: NotificationHandler = () => {
  inject(StatsService).refreshUserStats();
  void inject(StreamManager).restartStreams(POINTS_CHANGED);
};
