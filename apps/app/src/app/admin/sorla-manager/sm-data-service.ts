import { Service, computed, inject, resource } from '@angular/core';
import { Permission } from '#domain/role';
import { PermissionsService, injectSessionKey } from '#app/session';
import { SorlaService } from '#app/shared/sorla';
import { DistrictsService } from './districts/districts-service.ts';

/** The partners and districts for filters and selects. They stay empty unless a super administrator is signed in. */
@Service()
export class SmDataService {
  private readonly districtsService = inject(DistrictsService);
  private readonly permissions = inject(PermissionsService);
  private readonly sessionKey = injectSessionKey();
  private readonly sorlaService = inject(SorlaService);

  private readonly superAdmin = computed(
    () => (this.permissions.hasPermission(Permission.SUPERADMIN) && this.sessionKey()) || undefined,
  );
  readonly partners = resource({
    params: this.superAdmin,
    loader: () => this.sorlaService.fetchSorlaPartners(),
  });
  readonly districts = resource({
    params: () => this.superAdmin() && [this.superAdmin(), this.districtsService.revision()],
    loader: () => this.districtsService.fetchAll(),
  });

  /** By ID. */
  readonly partnerOptions = computed(() =>
    toOptions(this.partners.hasValue() ? this.partners.value() : []),
  );
  readonly districtOptions = computed(() =>
    toOptions(this.districts.hasValue() ? this.districts.value() : []),
  );

  async addPartner(name: string): Promise<void> {
    await this.sorlaService.upsertSorlaPartner({ name });
    this.partners.reload();
  }
}

const toOptions = (entries: readonly { id: number; name: string }[]) =>
  entries.map(({ id, name }) => ({ label: name, value: id }));
