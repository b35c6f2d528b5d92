/*
 * Reacts to a sign-in by starting the version check and loading start-up data into the store, and
 * to a change of school by refreshing the configuration. One call of startup() registers both
 * reactions, which then run on their own as the signals change.
 */
import { Injector, Service, computed, effect, inject, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { filter, skip } from 'rxjs';
import { Permission } from '#domain/role';
import { LoginManager } from '#generated/services/login_manager';
import { Monitoring } from '#platform/monitoring';
import { grpcClient } from '#wire/client';
import {
  AppActions,
  AuthInfoService,
  PermissionsService,
  SorlaFacade,
} from '../../session/index.ts';
import { AppConfigService } from '../config/index.ts';
import { AppUpdaterService } from './app-updater-service.ts';

/** Does what can only be done for a person who has signed in, for each of them anew. */
@Service()
export class StartupService {
  private readonly appUpdater = inject(AppUpdaterService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly config = inject(AppConfigService);
  private readonly injector = inject(Injector);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly monitoring = inject(Monitoring);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);
  private readonly store = inject(Store);

  /**
   * The injector is passed along so that this also works outside an injection context. The first
   * school's hash is skipped; going from A to B refreshes once.
   */
  startup(): void {
    const { injector } = this;
    effect(
      () => {
        // Untracked, since a signal read before the first await in postStartup() would otherwise
        // rerun all of it when it changes.
        if (this.authInfo.authPersonHash()) untracked(() => void this.postStartup());
      },
      { injector },
    );
    // What the operators have set may differ from school to school.
    toObservable(
      computed(() => this.sorla.sorlaInfo()?.hash),
      { injector },
    )
      .pipe(
        filter(hash => !!hash),
        skip(1),
      )
      .subscribe(() => void this.config.refreshConfig());
  }

  private async postStartup(): Promise<void> {
    void this.appUpdater.checkAppVersion();
    // People with this permission get the version check but no start-up data.
    if (this.permissions.hasPermission(Permission.KIOSK_MANAGE)) return;
    try {
      const data = await this.loginManager.onStartup({});
      this.store.dispatch(AppActions.loadedStartupData({ data }));
    } catch (error) {
      // The caller discards the promise, so an error thrown from here would go unhandled.
      this.monitoring.capture(error);
    }
  }
}
