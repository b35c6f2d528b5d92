import { Service, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { phoneShell } from '#platform/device/phone-shell.ts';
import { BadgeManagerService, BadgeName } from '#app/core/loading/badge-manager-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { NotificationsFacade } from './notifications-facade.ts';
import { NotificationActions } from './notifications-store.ts';

const STORAGE_KEY = 'notificationBadgeCount';

/**
 * Updates the dot on the button of the notification list, and the badge on the phone's app icon.
 */
@Service()
export class NotificationBadgeSyncService {
  private readonly actions$ = inject(Actions);
  private readonly badges = inject(BadgeManagerService);
  private readonly notifications = inject(NotificationsFacade);
  private readonly storage = inject(UserStorage);
  private isFollowingStore = false;

  startup(): void {
    const { add, markAsRead, viewed } = NotificationActions;
    this.actions$
      .pipe(ofType(add, markAsRead, viewed, AppActions.loadedStartupData))
      .subscribe(() => {
        this.isFollowingStore = true;
        this.setCount(Math.min(this.notifications.entries().length, 1));
      });
    this.actions$
      .pipe(ofType(AppActions.leftSorla))
      .subscribe(() => this.badges.setBadgeCount(BadgeName.NOTIFICATION, 0));
  }

  /** Shows the last known count until the start-up data arrives. */
  async syncBadgeCount(): Promise<void> {
    const plugin = phoneShell.FirebasePlugin;
    const count = await (plugin
      ? new Promise((resolve, reject) => plugin.getBadgeNumber(resolve, reject))
      : this.storage.getItem(STORAGE_KEY));
    if (!this.isFollowingStore) this.setCount(Number(count) || 0);
  }

  clearBadgeCount(): void {
    this.setCount(0);
    phoneShell.FirebasePlugin?.setBadgeNumber(0);
  }

  private setCount(count: number): void {
    this.badges.setBadgeCount(BadgeName.NOTIFICATION, count);
    void this.storage.setItem(STORAGE_KEY, count);
  }
}
