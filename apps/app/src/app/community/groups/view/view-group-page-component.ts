/*
 * Holds the tabs of one group together: it provides the page service they share, offers a search
 * in the group's content and shows the open tab in the outlet. Without a group, two cases are told
 * apart. If the groups are loaded and the page's own load has ended, the group counts as unknown;
 * before that, the load status is shown. An effect leads users who may not see the content to the
 * About tab.
 */
import { Component, effect, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { GroupMembershipRank } from '#domain/group/group-record.ts';
import { GroupsRoute } from '#domain/group/groups-route.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlSearchContentComponent } from '#app/community/content-search/components/sl-search-content-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SearchAreaDirective } from '#app/shell/search/search-area-directive.ts';
import { GroupPageMessages } from '../groups-messages.ts';
import { GroupPageService } from './group-page-service.ts';

/** The page of a group, with its tabs and a search in its content. */
@Component({
  selector: 'sl-view-group-page',
  imports: [
    RouterOutlet,
    SearchAreaDirective,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlSearchContentComponent,
  ],
  providers: [GroupPageService],
  template: `
    @if (page.group(); as group) {
      <ng-template slSearchArea #area="slSearchArea" [placeholder]="messages.SEARCH(group.name)">
        <sl-search-content [groupHashes]="group.hash" [query]="area.query()" />
      </ng-template>
      <!-- Each group creates new tabs, so that no state of the previous one remains. -->
      @for (hash of [group.hash]; track hash) {
        <router-outlet />
      }
    } @else if (groups.getGroupsLoaded() && !page.loaded.isLoading()) {
      <sl-empty-state
        [title]="messages.UNKNOWN"
        [subtitle]="messages.UNKNOWN_HINT"
        [actionButtonLabel]="messages.SEE_GROUPS"
        (handleAction)="openList()"
      />
    } @else {
      <sl-load-status [source]="groups" [failed]="messages.LOAD_FAILED" />
    }
  `,
  styles: `
    /*
     * The open tab has the full height of the page, so that its main button is at the bottom on
     * phones.
     */
    :host {
      display: flex;
      flex-direction: column;
      min-height: 100%;
    }
    sl-empty-state,
    sl-load-status {
      margin: 1.5rem;
    }
  `,
})
export class ViewGroupPageComponent {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  protected readonly groups = inject(GroupsFacade);
  protected readonly page = inject(GroupPageService);

  protected readonly messages = GroupPageMessages;

  constructor() {
    // Runs again when the group changes, so losing access while a tab is open has the same result
    // as opening the page without access.
    effect(() => {
      const group = this.page.group();
      // While the rank is LOADING, the user's rights aren't settled yet. The effect waits, and
      // runs again as soon as the group has its new rank.
      const isChanging = group?.rank === GroupMembershipRank.LOADING;
      if (!group || isChanging || this.groups.may('seeContent', group)) return;
      // After leaving a group, the user may not see its content any more, so open the About tab.
      if (this.route.snapshot.firstChild?.url[0]?.path === GroupsRoute.GROUP_ABOUT) return;
      // `replaceUrl` overwrites the history entry of the tab that can't be seen, so Back doesn't
      // lead to it and straight here again. The path is relative to the route of this page, which
      // keeps the group in the address.
      const options = { relativeTo: this.route, replaceUrl: true };
      void this.router.navigate([GroupsRoute.GROUP_ABOUT], options);
    });
  }

  protected openList(): void {
    // The leading '/' makes the path absolute, so it doesn't depend on the open group or tab.
    void this.router.navigate(['/', GroupsRoute.ROOT, GroupsRoute.LIST]);
  }
}
