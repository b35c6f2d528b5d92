import { Service, inject } from '@angular/core';
import { phoneShell } from '#platform/device/phone-shell.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';

const LAST_SEEN = 'lastSeenRatingDialog';
/** 90 days, in milliseconds. */
const INTERVAL = 90 * 24 * 60 * 60 * 1000;

/** Asks people to rate the application in the store after something pleasant. */
@Service()
export class AppRateService {
  private readonly analytics = inject(AnalyticsService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly storage = inject(UserStorage);
  private isShown = false;

  /** Call it after a comment, a like, a post, the answer to a poll, or "going" to an event. */
  async checkShouldShowAppReviewDialog(): Promise<void> {
    if (!this.authInfo.showRateApp() || this.isShown) return;
    const lastSeen = ((await this.storage.getItem(LAST_SEEN)) as Date | null) ?? new Date(0);
    if (Date.now() - lastSeen.getTime() <= INTERVAL) return;
    if (!(await phoneShell.AppReview?.requestReview())) return;
    this.isShown = true;
    this.analytics.sendAppRatingViewed();
    await this.storage.setItem(LAST_SEEN, new Date());
  }
}
