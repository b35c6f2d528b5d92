/*
 * Shows the groups from the facade as a page, for both the list of all groups and the user's own.
 * Creating the page starts the loading, and the computed list then follows the facade. The same
 * list feeds the cards, the count above them and the search area, so a search covers just the
 * groups of the current page. The empty state waits until the groups are loaded, so that it
 * doesn't flash up during loading.
 */
import { DecimalPipe } from '@angular/common';
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { GroupActivityService } from '#app/shared/group-data/group-activity-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SearchAreaDirective } from '#app/shell/search/search-area-directive.ts';
import { GroupListComponent } from '../cards/group-list-component.ts';
import { GroupListMessages } from '../groups-messages.ts';
import { GroupListSearchComponent } from './group-list-search-component.ts';
import { sortMyGroups } from './sort-my-groups.ts';

/** All groups that the user can see, or only their own. */
@Component({
  selector: 'sl-group-list-page',
  imports: [
    DecimalPipe,
    GroupListComponent,
    GroupListSearchComponent,
    SearchAreaDirective,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
  ],
  template: `
    <ng-template
      slSearchArea
      wide
      #area="slSearchArea"
      [placeholder]="isMine() ? messages.SEARCH_MINE : messages.SEARCH_ALL"
    >
      <sl-group-list-search [searchText]="area.query()" [groups]="list()" />
    </ng-template>
    <sl-load-status [source]="groups" [failed]="messages.LOAD_FAILED" />
    @if (list().length) {
      <p>
        {{ messages.SHOWING }}
        <strong>{{ list().length | number }} {{ messages.GROUPS(list().length) }}</strong>
      </p>
      <sl-group-list
        [groups]="list()"
        [newContentNotifications]="activity.getNewContentNotifications()"
      />
    } @else if (groups.getGroupsLoaded()) {
      <sl-empty-state
        [title]="isMine() ? messages.MY_EMPTY : messages.ALL_EMPTY"
        [subtitle]="emptyHint()"
      />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      margin: 0 0 0.75rem;
      color: var(--sl-text-muted);
      font: var(--sl-type-body-sm);
    }
  `,
})
export class GroupListPageComponent {
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);
  protected readonly activity = inject(GroupActivityService);
  protected readonly groups = inject(GroupsFacade);

  /** Set by the route's data. */
  readonly isMine = input(false, { transform: booleanAttribute });

  protected readonly messages = GroupListMessages;
  /**
   * A route without `isMine` in its data ends up with `false` through the transform, and so lists
   * all groups.
   */
  protected readonly list = computed(() => {
    if (!this.isMine()) return this.groups.getAllGroupsList();
    const mine = this.groups.getMyGroups();
    // Sorting by school makes sense only with districts. With the setting on, a plain group A, a
    // group B of school C and the school C itself become C, B, A; otherwise the facade's order
    // stays. Groups of the same kind keep their order in both cases, because the sort is stable.
    return this.sorla.getSetting(SorlaSettingKey.FEATURE_DISTRICT_ENABLED)
      ? sortMyGroups(mine)
      : mine;
  });
  /**
   * The hint for the list of all groups appears only for people who may create one. Others get an
   * empty subtitle.
   */
  protected readonly emptyHint = computed(() => {
    if (this.isMine()) return GroupListMessages.MY_EMPTY_HINT;
    const canCreate = this.permissions.hasPermission(Permission.CONTENT_GROUP_CREATE);
    return canCreate ? GroupListMessages.ALL_EMPTY_HINT : '';
  });

  constructor() {
    // Not awaited, because a constructor can't wait. The template reports the state of loading
    // through `sl-load-status`.
    void this.groups.dispatchLoadAll();
  }
}
