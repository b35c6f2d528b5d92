import { Service, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import gte from 'semver/functions/gte.js';
import { Permission } from '#domain/role/permission.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { reloadApp } from '#platform/page/reload-app.ts';
import { VersionUpdates } from '#platform/service-worker/version-updates.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { AppUpdaterMessages } from './app-updater-messages.ts';

/**
 * The pages on which an update doesn't interrupt anybody, including those that redirect to the
 * first module.
 */
const HOME = ['/', '/home', '/home/feed'];
const GRACE = 2000;

/** Asks users of a version older than the minimum to update. */
@Service()
export class AppUpdaterService {
  private readonly config = inject(AppConfigService);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly modal = inject(SystemAlertModalService);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly runtime = inject(AppRuntimeService);
  private readonly versionUpdates = inject(VersionUpdates);
  private isAsking = false;

  /** Starts the service worker, and offers each newer build that it finds. */
  startup(): Promise<void> {
    this.versionUpdates.versionReady$.subscribe(() => void this.askOnce());
    return this.versionUpdates.startup();
  }

  async checkAppVersion(): Promise<void> {
    const version = this.config.getValue('version');
    if (isAppMinimumVersion(version, this.config.getValue('minimumVersion'))) return;
    await new Promise(resolve => setTimeout(resolve, GRACE));
    await this.askOnce();
  }

  private async askOnce(): Promise<void> {
    if (this.isAsking) return;
    this.isAsking = true;
    await this.updateToLatest().finally(() => (this.isAsking = false));
  }

  /** A kiosk has to update. Other users are asked when they open Home, and may postpone it. */
  private async updateToLatest(): Promise<void> {
    const isKiosk = this.permissions.hasPermission(Permission.KIOSK_MANAGE);
    if (!isKiosk) {
      const navigation$ = this.router.events.pipe(filter(event => event instanceof NavigationEnd));
      const isHome = ({ url, urlAfterRedirects }: NavigationEnd) =>
        HOME.includes(url) || HOME.includes(urlAfterRedirects);
      await firstValueFrom(navigation$.pipe(filter(isHome)));
    }
    const isConfirmed = await this.modal.confirm({
      modalType: SystemAlertModalType.DEFAULT,
      heading: AppUpdaterMessages.HEADING,
      message: AppUpdaterMessages.MESSAGE,
      icon: 'resolved-o-active',
      confirmActionBtn: AppUpdaterMessages.UPDATE_NOW,
      closeBtn: isKiosk ? '' : AppUpdaterMessages.UPDATE_LATER,
      disableClose: isKiosk,
      isUnasked: true,
    });
    if (isConfirmed) await this.update();
  }

  private async update(): Promise<void> {
    if (this.runtime.isNativeApp('ios')) {
      this.linkOpener.open(this.config.getValue('iosAppStoreUrl'));
    } else if (this.runtime.isNativeApp('android')) {
      this.linkOpener.open(this.config.getValue('androidAppStoreUrl'));
    } else {
      await this.versionUpdates.activateUpdate().finally(() => reloadApp(true));
    }
  }
}

/** A text that isn't a version counts as new enough: only developers have such a build. */
export function isAppMinimumVersion(version: string, minimumVersion: string): boolean {
  try {
    return !minimumVersion || gte(version, minimumVersion);
  } catch {
    return true;
  }
}
