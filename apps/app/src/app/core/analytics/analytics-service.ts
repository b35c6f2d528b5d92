/*
 * Sends each event to two sides: to the backend at once, and to the hosted analytics and the tag
 * manager after `mayLoad` has resolved. The public methods mostly just fix the name and the shape
 * of an event and pass it through `logEvent` to `send`. The opt-out is checked before either side
 * hears of it. Events from before `mayLoad` aren't lost, because each waits on the same promise
 * and is delivered once it resolves.
 */
import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import type { ErrorPriority } from '#generated/app_config';
import { AnalyticsClient } from '#generated/services/analytics_client';
import { HostedAnalytics } from '#platform/analytics/hosted-analytics.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { startTagManager } from '#platform/tag-manager/start-tag-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { otherPageShown } from './other-page-shown.ts';

type Parameters = Readonly<Record<string, string | number | boolean | undefined>>;
type Outcome = { readonly success: true } | { readonly success: false; readonly error: string };

/** Records what people do. Callers don't have to wait, and never see a failure. */
@Service()
export class AnalyticsService {
  private readonly client = grpcClient(AnalyticsClient);
  /**
   * Undefined where no environment config is provided or it has no `gtm`. The tag manager is then
   * never started, while the other receivers still get their events.
   */
  private readonly gtm = inject(ENVIRONMENT_CONFIG, { optional: true })?.gtm;
  private readonly hosted = inject(HostedAnalytics);
  /**
   * Read from the store once, when the service is created. A later change of the setting has no
   * effect on this instance.
   */
  private readonly isEnabled = isAnalyticsEnabled(inject(KeyValueStore));
  /** Resolves when the scripts of the vendors may load. */
  private readonly mayLoad = otherPageShown(inject(Router));
  /** Identifies the events of one visit. */
  private readonly clientId = crypto.randomUUID();
  /**
   * Stays undefined until the first event is delivered. The tag manager is started at that point
   * and reused afterwards.
   */
  private tagManager: object[] | undefined;

  logEvent(name: string, parameters: Parameters = {}): void {
    void this.send(name, parameters);
  }

  sendException(description: string, priority: ErrorPriority): void {
    this.logEvent('Exception', { description, priority });
  }

  setSorlaUserProperties({ hash, name, sorlaType }: SorlaMinimal): void {
    // Waits for both promises but uses only the first result; the second merely says that loading
    // is allowed. Nothing goes to the backend here.
    void Promise.all([this.isEnabled, this.mayLoad]).then(([isEnabled]) => {
      if (isEnabled) this.hosted.setUserProperties({ sorlaHash: hash, sorlaName: name, sorlaType });
    });
  }

  sendManagerReport(report: { readonly managerType: string; readonly reportType?: string }): void {
    this.logEvent('ManagerReport', report);
  }

  sendNotificationOpened(action: string): void {
    this.logEvent('NotificationOpened', { action });
  }

  sendViewGalleryPost(): void {
    this.logEvent('ViewGalleryPost');
  }

  sendEventGoingTriggered(going: boolean): void {
    this.logEvent('EventGoingTriggered', { going });
  }

  sendContentBlockedEvent(content: { readonly type: string }): void {
    this.logEvent('ContentBlocked', content);
  }

  sendCommentCreatedEvent(outcome: Outcome): void {
    this.logEvent('CommentCreated', outcome);
  }

  sendContentCreatedEvent(content: { readonly type: string; readonly success: true }): void {
    this.logEvent('ContentCreated', content);
  }

  sendUserJoinEvent(join: { readonly success: boolean; readonly type: 'join_code' }): void {
    this.logEvent('UserJoin', join);
  }

  sendSorlaCreatedEvent(): void {
    this.logEvent('SorlaCreated');
  }

  sendAppRatingViewed(): void {
    this.logEvent('AppRatingViewed');
  }

  sendOverrideBlockEvent(): void {
    this.logEvent('OverrideBlock');
  }

  private async send(name: string, parameters: Parameters): Promise<void> {
    if (!(await this.isEnabled)) return;
    // Not awaited, because `mayLoad` may take as long as the person stays on the first page, and
    // the backend should get its event without that delay.
    void this.mayLoad.then(() => {
      this.hosted.logEvent(name, parameters);
      // `event` comes after the spread, so a parameter of the same name can't replace the name of
      // the event.
      if (this.gtm)
        (this.tagManager ??= startTagManager(this.gtm)).push({ ...parameters, event: name });
    });
    // The backend takes the parameters as one JSON string: `{ going: true }` becomes
    // `{"going":true}`. Parameters that are undefined drop out, and an event without parameters
    // sends `{}`.
    const eventLabel = JSON.stringify(parameters);
    await this.client
      .serverEmitEvent({ eventCategory: name, eventLabel, clientId: this.clientId })
      .catch(() => undefined);
  }
}

/** A device can opt out. */
export async function isAnalyticsEnabled(store: KeyValueStore): Promise<boolean> {
  // Analytics is on unless a truthy value is stored. If the store can't be read, that counts as
  // not opted out, and the promise doesn't reject.
  return !(await store.get('sorla.analyticsDisabled').catch(() => false));
}
