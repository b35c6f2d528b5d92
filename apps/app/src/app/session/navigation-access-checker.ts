/*
 * Turns the access restrictions in a route's data into a yes or no. It hands `isAccessible` a set
 * of lookups for modules, settings, configuration, permissions and the device, so that the rules
 * themselves need not know these services.
 */
import { Injector, Service, inject, runInInjectionContext } from '@angular/core';
import type { Data } from '@angular/router';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';
import { type AccessRestrictions, isAccessible } from './access-restrictions.ts';
import { PermissionsService } from './permissions-service.ts';
import { SorlaFacade } from './sorla-facade.ts';

/**
 * Checks whether the signed-in person may open a route. It reads signals, so templates can call it.
 */
@Service()
export class NavigationAccessChecker {
  private readonly config = inject(AppConfigService);
  private readonly injector = inject(Injector);
  private readonly permissions = inject(PermissionsService);
  private readonly runtime = inject(AppRuntimeService);
  private readonly sorla = inject(SorlaFacade);

  canAccess(data: Data | undefined): boolean {
    const restrictions = data?.['accessRestrictions'] as AccessRestrictions | undefined;
    // A route without restrictions is open to everybody, as is the root of the router's tree,
    // which has no data.
    if (!restrictions) return true;
    // Templates and plain methods call this outside an injection context, so the injector is
    // passed along for any `inject` during the check.
    return runInInjectionContext(this.injector, () =>
      isAccessible(restrictions, {
        isModuleOn: key => this.sorla.getModuleEnabled(key),
        configValue: key => this.config.getValue(key as keyof EnvironmentConfig),
        setting: key => this.sorla.getSetting(key),
        hasPermission: permission => this.permissions.hasPermission(permission),
        role: this.permissions.sorlaRoleType(),
        isDevice: device =>
          device === 'browser' ? this.runtime.isBrowserApp() : this.runtime.isNativeApp(device),
      }),
    );
  }
}
