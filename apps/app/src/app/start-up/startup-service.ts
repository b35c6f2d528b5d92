import { Injector, Service, computed, effect, inject, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { Permission } from '#domain/role';
import { LoginManager } from '#generated/services/login_manager';
import { Monitoring } from '#platform/monitoring';
import { grpcClient } from '#wire/client';
import { AppActions, AuthInfoService, PermissionsService, SorlaFacade } from '#app/session';
import { AnalyticsService } from '#app/core/analytics';
import { AppConfigService } from '#app/core/config';
import { AppUpdaterService } from './app-updater-service.ts';

/** Does what can only be done for a person who has signed in, for each of them anew. */
@Service()
export class StartupService {
  private readonly analytics = inject(AnalyticsService);
  private readonly appUpdater = inject(AppUpdaterService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly config = inject(AppConfigService);
  private readonly injector = inject(Injector);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly monitoring = inject(Monitoring);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);
  private readonly store = inject(Store);

  startup(): void {
    const person = this.authInfo.authPersonHash;
    this.onEach(person, () => void this.postStartup());
    // The operators' minimum may well arrive after the sign-in.
    this.onEach(
      () => person() && `${person()} ${this.config.getValue('minimumVersion')}`,
      () => void this.appUpdater.checkAppVersion(),
    );

    let isFirstSorla = true;
    this.onEach(
      () => this.sorla.sorlaInfo()?.hash,
      () => {
        this.analytics.setSorlaUserProperties(this.sorla.sorlaInfo()!);
        // What the operators have set may differ from school to school.
        if (!isFirstSorla) void this.config.refreshConfig();
        isFirstSorla = false;
      },
    );
  }

  /** Acts whenever the key has become another one, and is not empty. */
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
    if (this.permissions.hasPermission(Permission.KIOSK_MANAGE)) return;
    try {
      const data = await this.loginManager.onStartup({});
      this.store.dispatch(AppActions.loadedStartupData({ data }));
    } catch (error) {
      this.monitoring.capture(error);
    }
  }
}
