/*
 * Maps each kind of reset to the call that performs it, and clears the cache afterwards. `reset`
 * looks up the call, waits for it and then empties the whole cache. The two resets that concern
 * groups also make `GroupsFacade` load again. Nothing here asks for confirmation; the caller must
 * have done that before.
 */
import { Injector, Service, inject } from '@angular/core';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { PointsManager } from '#generated/services/points_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import type { ResetMessages } from './sorla-manager-settings-messages.ts';

/**
 * Derived from the table of texts, so a kind cannot exist without its label, question and error
 * message.
 */
export type ResetKind = keyof typeof ResetMessages;

/** Deletes one kind of data of the current Sorla, permanently. */
@Service()
export class SorlaResetService {
  private readonly cache = inject(CacheService);
  private readonly content = grpcClient(ContentCleanup);
  /**
   * Used to get `GroupsFacade` only when a group reset has succeeded, so creating this service
   * does not create the facade.
   */
  private readonly injector = inject(Injector);
  private readonly points = grpcClient(PointsManager);
  private readonly sorla = inject(SorlaService);

  /**
   * The full `Record` makes the compiler demand a call for each kind. The entries are functions,
   * so nothing is deleted until `reset` calls one, and they can refer to `reloadGroups`, which is
   * initialized after this field.
   */
  private readonly calls: Record<ResetKind, () => Promise<unknown>> = {
    resetPoints: () => this.sorla.resetPoints(),
    resetPointsHistory: () => this.points.resetSorlaPointsHistory({}),
    resetGroups: () => this.sorla.resetGroups().then(this.reloadGroups),
    resetGroupsMembers: () => this.sorla.resetGroupsMembers().then(this.reloadGroups),
    resetSorlaContent: () => this.content.resetSorlaContent({}),
    resetAutomationCounters: () => this.sorla.resetAutomationCounters(),
    resetUserLists: () => this.sorla.resetUserLists(),
  };

  /**
   * An arrow function, because it is passed to `then` without its object and still needs `this`.
   * It returns nothing, so the reset does not wait for the groups to load.
   */
  private readonly reloadGroups = (): void => void this.injector.get(GroupsFacade).reload();

  async reset(kind: ResetKind): Promise<void> {
    // If the call fails, the error goes to the caller and the cache stays as it was.
    await this.calls[kind]();
    // The deleted data may be in many cached lists and statistics.
    this.cache.clearAll();
  }
}
