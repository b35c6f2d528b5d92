import { Service, type Signal, computed, effect, inject, resource, untracked } from '@angular/core';
import { GroupsRoute, groupViewRoute } from '#domain/group/groups-route.ts';
import { Poll } from '#generated/services/poll';
import { canRetry } from '#ui/failure/failure-reason.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { GroupActivityService } from '#app/shared/group-data/group-activity-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { BreadcrumbService } from '#app/shell/navigation/breadcrumb-service.ts';
import { GroupPageMessages } from '../groups-messages.ts';

/** Loads the group whose page is open. Each page provides its own instance. */
@Service({ autoProvided: false })
export class GroupPageService {
  private readonly activity = inject(GroupActivityService);
  private readonly groups = inject(GroupsFacade);

  readonly polls = grpcClient(Poll);
  readonly hash = this.groups.currentGroupHash;
  readonly group = this.groups.getCurrentGroup;
  readonly details = this.groups.getCurrentGroupDetails;

  /** The members of the group. The pages also work if they can't be loaded. */
  readonly loaded = resource({
    params: () => this.hash() || undefined,
    loader: async ({ params: hash }) => {
      await this.groups.loadGroupCollectionIfMissing(hash);
      return this.groups.getGroup(hash) && this.groups.dispatchLoadGroupDetails(hash);
    },
  });

  /**
   * If the backend refuses the list, the user may have left the group. Call this in an injection
   * context.
   */
  watchForRefusal(list: { readonly error: Signal<unknown> }): void {
    effect(() => {
      const error = list.error();
      if (error && !canRetry(error)) untracked(() => void this.groups.refreshRank(this.hash()));
    });
  }

  constructor() {
    const breadcrumbs = inject(BreadcrumbService);
    effect(onCleanup => {
      const group = this.group();
      if (!group) return;
      breadcrumbs.setBreadcrumb([
        { title: GroupPageMessages.GROUPS, path: GroupsRoute.ROOT },
        { title: group.name, path: groupViewRoute(group.hash).join('/') },
      ]);
      onCleanup(() => breadcrumbs.resetBreadcrumb());
    });
    // The notifications of the sign-in may arrive after the page has opened. Those of later content
    // stay unread, since the page doesn't show it yet.
    const opened = computed(() => ({ hash: this.hash(), at: Date.now() }));
    effect(() => {
      const { hash, at } = opened();
      const isShown = this.activity
        .getNewContentNotifications()
        .some(({ groupHash, message }) => groupHash === hash && message.timestamp <= at);
      if (isShown) untracked(() => this.activity.dispatchMarkAsRead(hash));
    });
  }
}
