import { Service, inject } from '@angular/core';
import type { AuthPerson } from '#domain/person/person-minimal.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { AppAnalyticsPort } from '#platform/analytics/app-analytics-port.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';

/** Tells the service of product tours who is signed in and what they use. */
@Service()
export class AppAnalyticsService {
  private readonly port = inject(AppAnalyticsPort);
  private readonly environment = inject(ENVIRONMENT_CONFIG).environment;

  trackEvent(id: string): void {
    if (id) this.port.track(id);
  }

  openResourceCenter(): void {
    this.port.openResourceCenter();
  }

  /** Called after each sign-in, and after an owner has saved the rostering switches. */
  async identifyUser(
    person: AuthPerson,
    sorla: SorlaMinimal,
    sis = sorla.sisSettings,
  ): Promise<void> {
    const isTestAccount = sorla.name.startsWith('E2E-') || person.email.includes('test+');
    if (this.environment === 'stage' && isTestAccount) return;

    const { badgeRoleNameToSorlaRoleType, roleFromType } =
      await import('#domain/role-catalogue/role-from-type.ts');
    const roleType = badgeRoleNameToSorlaRoleType(person.badgeRoleName);
    // Students and parents share one identity for each school and role, and are never named.
    const isNamed = roleType && !roleFromType(roleType).IDRole;
    const { hash, firstName, lastName, email, badgeRoleName: role } = person;
    const { featureToggle } = sorla;

    this.port.identify({
      user: {
        userId: isNamed ? hash : `${sorla.hash.slice(0, 7)}-${role}`,
        role,
        loginCount: person.loginCount,
        createdAt: person.dateCreated,
        ...(isNamed && { firstName, lastName, email }),
      },
      company: {
        id: sorla.hash,
        name: sorla.name,
        hubspotId: sorla.hubspotId ?? '',
        districtId: sorla.districtId ?? '',
        sisType: sorla.sisType,
        // The whole object may be a message, with fields that are no modules.
        ...(featureToggle &&
          Object.fromEntries(Object.values(ModuleToggleKey).map(key => [key, featureToggle[key]]))),
        ...(roleType === SorlaRoleType.OWNER && {
          sisUpdateExistingUsers: sis?.updateExisting,
          sisArchiveMissingUsers: sis?.archiveMissing,
        }),
      },
    });
  }
}
