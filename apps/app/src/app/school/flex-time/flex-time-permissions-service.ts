import { Service, inject } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import * as rights from '#domain/flex-time/flex-time-rights.ts';

/** The flex time permissions of the signed-in person. Templates that read them stay current. */
@Service()
export class FlexTimePermissionsService {
  private readonly authInfo = inject(AuthInfoService);
  private readonly permissions = inject(PermissionsService);

  isFlexTimeAdmin(): boolean {
    return rights.isFlexTimeAdmin(this.actor);
  }

  isFlexReporter(): boolean {
    return rights.isFlexReporter(this.actor);
  }

  isFlexTimeSelfManager(): boolean {
    return rights.isFlexTimeSelfManager(this.actor);
  }

  isFlexTimeRegistrant(): boolean {
    return rights.isFlexTimeRegistrant(this.actor);
  }

  isFlexTimeSelfManagerOrHigher(): boolean {
    return rights.isFlexTimeSelfManagerOrHigher(this.actor);
  }

  isAdditionalTeacher(instance: rights.OfferedActivity): boolean {
    return rights.isAdditionalTeacher(this.actor, instance);
  }

  canEditActivityInstance(instance: rights.OfferedActivity): boolean {
    return rights.canEditActivityInstance(this.actor, instance);
  }

  /** Whether the person may add the activity to its period or remove it. */
  canOfferActivity(instance: rights.OfferedActivity): boolean {
    return rights.canOfferActivity(this.actor, instance);
  }

  canManageActivityRegistration(instance: rights.OfferedActivity, now = new Date()): boolean {
    return rights.canManageActivityRegistration(this.actor, instance, now);
  }

  /** Whether registrations can be changed right now: false after the deadline, except for administrators. */
  canOverrideRegistration(instance: rights.OfferedActivity, now = new Date()): boolean {
    return rights.canOverrideRegistration(this.actor, instance, now);
  }

  private get actor(): rights.FlexTimeActor {
    return { ...this.permissions.actor, hash: this.authInfo.authPersonHash() };
  }
}
