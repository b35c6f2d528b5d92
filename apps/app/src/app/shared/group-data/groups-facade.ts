import { Service, computed, inject, resource } from '@angular/core';
import { SorlaGroup } from '#generated/services/sorla_group';
import { grpcClient } from '#wire/client';
import { SorlaFacade } from '#app/session';

/** The groups of the current Sorla. */
@Service()
export class GroupsFacade {
  private readonly sorlaGroup = grpcClient(SorlaGroup);
  private readonly sorlaFacade = inject(SorlaFacade);

  private readonly fetched = resource({
    params: computed(() => this.sorlaFacade.sorlaInfo()?.hash),
    loader: () => this.sorlaGroup.getSorlaGroups({}),
  });

  readonly getGroupsLoaded = computed(() => this.fetched.hasValue());
  readonly error = this.fetched.error;
  readonly getAllGroups = computed(() =>
    this.fetched.hasValue() ? this.fetched.value().group : [],
  );
  /** The schools of a district. */
  readonly getParentGroups = computed(() => this.getAllGroups().filter(({ isParent }) => isParent));
  /** Those to which the signed-in person belongs. */
  readonly getMyParentGroups = computed(() =>
    this.getParentGroups().filter(({ hash }) => hash in this.fetched.value()!.myGroupsRank),
  );

  /** After a failure. */
  reload(): void {
    this.fetched.reload();
  }
}
