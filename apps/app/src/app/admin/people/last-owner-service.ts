import { Service, inject } from '@angular/core';
import { LAST_OWNER_REFUSAL } from '#domain/role-policy/role-policy.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';

/** Keeps people from archiving or deleting the last owner of the Sorla, as the backend does. */
@Service()
export class LastOwnerService {
  private readonly people = inject(PeopleFacade);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly failures = inject(FailureService);

  /** Resolves to whether the Sorla can do without these people. Shows why not. */
  async canLeave(personHashes: readonly string[]): Promise<boolean> {
    const isLast = await this.areAllOwners(personHashes);
    if (isLast) this.snackBar.warning(LAST_OWNER_REFUSAL);
    return !isLast;
  }

  /** False if the owners can't be fetched: the backend refuses the change by itself. */
  async areAllOwners(personHashes: readonly string[]): Promise<boolean> {
    try {
      const owners = await this.people.fetchPeopleByRoleTypes(['OWNER']);
      return owners.length > 0 && owners.every(one => personHashes.includes(one.personHash));
    } catch (error) {
      this.failures.report(error);
      return false;
    }
  }
}
