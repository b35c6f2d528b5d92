/*
 * Loads the partners and districts once for the whole admin area and turns them into options for
 * selects. `superAdmin` gates both resources: without a value they stay idle, and another session
 * key makes them load again. The options are not read from the resources directly but through
 * `optionsOf`, which remembers the last list of the same session.
 */
import { type ResourceRef, Service, computed, inject, linkedSignal, resource } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { injectSessionKey } from '#app/session/session-key.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { DistrictsService } from './districts/districts-service.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';

/**
 * The part that partners and districts have in common, which is enough to build an option.
 */
interface Entry {
  readonly id: number;
  readonly name: string;
}
/**
 * `owner` is the session for which the list was loaded. It decides whether an older list may still
 * be shown.
 */
interface Source {
  readonly owner: string | undefined;
  readonly loaded: readonly Entry[] | undefined;
}

/** The partners and districts for filters and selects. They load only for super administrators. */
@Service()
export class SmDataService {
  private readonly districtsService = inject(DistrictsService);
  private readonly permissions = inject(PermissionsService);
  private readonly sessionKey = injectSessionKey();
  private readonly sorlaService = inject(SorlaService);

  /**
   * Gives the session key for super administrators and undefined for everybody else. A resource
   * with undefined parameters does not call its loader.
   */
  private readonly superAdmin = computed(
    () => (this.permissions.hasPermission(Permission.SUPERADMIN) && this.sessionKey()) || undefined,
  );
  readonly partners = resource({
    params: this.superAdmin,
    loader: () => this.sorlaService.fetchSorlaPartners(),
  });
  private readonly reloadPartners = injectReload(this.partners);
  readonly districts = resource({
    // The revision is listed so that a change of it loads the districts again. The loader itself
    // does not use it.
    params: () => this.superAdmin() && [this.superAdmin(), this.districtsService.revision()],
    loader: () => this.districtsService.fetchAll(),
  });

  /** The options' values are IDs. */
  readonly partnerOptions = this.optionsOf(this.partners);
  readonly districtOptions = this.optionsOf(this.districts);

  /**
   * The reload starts after the partner is saved, so the new list can contain it. The promise
   * resolves without waiting for that list.
   */
  async addPartner(name: string): Promise<void> {
    await this.sorlaService.upsertSorlaPartner({ name });
    this.reloadPartners();
  }

  /** The previous options stay while the list reloads or if that fails. */
  private optionsOf(list: ResourceRef<readonly Entry[] | undefined>) {
    const entries = linkedSignal<Source, readonly Entry[]>({
      // `hasValue` is asked first, because reading the value of a failed resource throws.
      source: () => ({
        owner: this.superAdmin(),
        loaded: list.hasValue() ? list.value() : undefined,
      }),
      // Suppose three districts are shown and the next load fails: `loaded` is undefined and the
      // owner is the same, so the three stay. With another owner the result is an empty list, so
      // that one session never sees the entries of another. A loaded empty list is not undefined
      // and does replace the old one.
      computation: ({ owner, loaded }, before) =>
        loaded ?? (before && before.source.owner === owner ? before.value : []),
    });
    return computed(() => entries().map(({ id, name }) => ({ label: name, value: id })));
  }
}
