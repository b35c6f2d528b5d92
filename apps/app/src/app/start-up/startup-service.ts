import {
  DOCUMENT,
  Injector,
  Service,
  computed,
  effect,
  inject,
  runInInjectionContext,
  untracked,
} from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { delayWhen, merge, skip, timer } from 'rxjs';
import { Permission } from '#domain/role/permission.ts';
import { LoginManager } from '#generated/services/login_manager';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { MINUTE } from '#ui/time/inject-now.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectSessionKey } from '#app/session/session-key.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { retryWithBackoff } from '#platform/load/retry-with-backoff.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { AppUpdaterService } from './app-updater-service.ts';
import { connectScheduledReports } from './connect-scheduled-reports.ts';
import { InboxService } from './inbox-service.ts';

/**
 * A network that has just returned may need some seconds. The delay, in milliseconds, doubles after
 * each attempt.
 */
const RETRIES = 4;
const RETRY_DELAY = 1000;
/** The browser may suspend a page that is hidden for longer. In milliseconds. */
const LONG_ABSENCE = 60_000;

/**
 * Spreads over a minute what all open pages in a time zone do at midnight. A computer that wakes up later
 * doesn't wait. In milliseconds.
 */
const delayAfter = (midnight: Date): number =>
  Date.now() - midnight.getTime() < MINUTE ? Math.random() * MINUTE : 0;

/** Loads the start-up data for every person and Sorla, and checks the app's version. */
@Service()
export class StartupService {
  private readonly analytics = inject(AnalyticsService);
  private readonly appUpdater = inject(AppUpdaterService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly config = inject(AppConfigService);
  private readonly document = inject(DOCUMENT);
  private readonly inbox = inject(InboxService);
  private readonly injector = inject(Injector);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly monitoring = inject(Monitoring);
  private readonly permissions = inject(PermissionsService);
  private readonly sessionKey = injectSessionKey();
  private readonly sorla = inject(SorlaFacade);
  private readonly store = inject(Store);
  private readonly streams = inject(StreamManager);
  private readonly tab = inject(TabSession);
  private readonly newDay$ = toObservable(injectToday()).pipe(skip(1));
  private areListsOutdated = false;
  private lastLoad = 0;

  startup(): void {
    const person = this.authInfo.authPersonHash;
    // Started here, so that it listens before the start-up data can arrive.
    this.inbox.startup();
    runInInjectionContext(this.injector, connectScheduledReports);
    this.onEach(this.sessionKey, () => void this.postStartup());
    this.document.defaultView?.addEventListener('online', () => void this.catchUp());
    this.catchUpAfterAbsence();
    // What the backend counts or lists for "today" is out of date after midnight.
    this.newDay$
      .pipe(delayWhen(midnight => timer(delayAfter(midnight))))
      .subscribe(() => void this.catchUp());
    // Meanwhile, lists could not be loaded, or came from another Sorla.
    merge(this.tab.returned, this.tab.checkedLate).subscribe(() => void this.catchUp());
    // The minimum version may arrive after the sign-in.
    this.onEach(
      () => person() && `${person()} ${this.config.getValue('minimumVersion')}`,
      () => void this.appUpdater.checkAppVersion(),
    );

    let isFirstSorla = true;
    this.onEach(
      () => this.sorla.sorlaInfo()?.hash,
      () => {
        this.analytics.setSorlaUserProperties(this.sorla.sorlaInfo()!);
        // The remote configuration can differ between schools.
        if (!isFirstSorla) void this.config.refreshConfig();
        isFirstSorla = false;
      },
    );
  }

  private catchUpAfterAbsence(): void {
    let hiddenSince = Date.now();
    this.document.addEventListener('visibilitychange', () => {
      if (this.document.hidden) hiddenSince = Date.now();
      // After a sleep, the network often returns later than the page, which then catches up anyway.
      else if (navigator.onLine && Date.now() - hiddenSince > LONG_ABSENCE) void this.catchUp();
    });
  }

  /**
   * Loads the start-up data and all live lists again, because whatever was pushed while there was
   * no connection or the page was suspended is lost. Lists keep their place.
   */
  private async catchUp(): Promise<void> {
    this.areListsOutdated = true;
    // Restarting the lists without a working network would replace them with failures.
    if (this.sessionKey() && (await this.loadStartupData(RETRIES))) await this.reloadLists();
  }

  /** Does it only once if the connection came and went, so that several attempts have succeeded. */
  private async reloadLists(): Promise<void> {
    if (!this.areListsOutdated) return;
    this.areListsOutdated = false;
    await this.streams.restartAllStreams({ clear: false });
  }

  /** Runs `act` whenever the key changes to a non-empty value. */
  private onEach(keyOf: () => string | undefined, act: () => void): void {
    const key = computed(keyOf);
    effect(
      () => {
        if (key()) untracked(act);
      },
      { injector: this.injector },
    );
  }

  private async postStartup(): Promise<void> {
    if (this.isKiosk()) return;
    this.inbox.syncBadgeCount();
    await this.loadStartupData();
  }

  /** Resolves to whether the backend has answered. */
  private async loadStartupData(retries = 0): Promise<boolean> {
    const id = ++this.lastLoad;
    try {
      const sessionKey = this.sessionKey();
      const load = () => this.loginManager.onStartup({});
      // On a connection that comes and goes, the next load makes the attempts instead.
      const data = await retryWithBackoff(load, retries, RETRY_DELAY, () => id === this.lastLoad);
      if (sessionKey !== this.sessionKey() || this.isKiosk()) return true;
      this.store.dispatch(AppActions.loadedStartupData({ data }));
      if (!data.sorlaGroups) return true;
      const { GroupsFacade } = await import('../shared/group-data/groups-facade.ts');
      // The person may have opened another Sorla meanwhile.
      if (sessionKey !== this.sessionKey()) return true;
      this.injector.get(GroupsFacade).dispatchLoadGroupsSuccess(data.sorlaGroups);
      return true;
    } catch (error) {
      this.monitoring.capture(error);
      return false;
    }
  }

  private isKiosk(): boolean {
    return this.permissions.hasPermission(Permission.KIOSK_MANAGE);
  }
}
