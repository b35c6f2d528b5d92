/*
 * Surrounds the event views, which come from the child routes, with a search limited to this
 * group's events and a button for creating one. Group and hash come from the page service, so the
 * button and the search follow the open group. When the tab opens, the constructor may also ask
 * for the user's rank again, and the effect in the group page reacts to a change of it.
 */
import { Component, computed, inject } from '@angular/core';
import { Router, RouterOutlet } from '@angular/router';
import { ContentTypeString } from '#domain/content/content-type-string.ts';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ContentBuilderService } from '#app/community/content/content-builder-service.ts';
import { SlSearchContentComponent } from '#app/community/content-search/components/sl-search-content-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SearchAreaDirective } from '#app/shell/search/search-area-directive.ts';
import { GroupPageMessages } from '../groups-messages.ts';
import { GroupPageService } from './group-page-service.ts';

/** The calendar and the list of the group's events. */
@Component({
  selector: 'sl-view-group-events-page',
  imports: [RouterOutlet, SearchAreaDirective, SlBtnComponent, SlSearchContentComponent],
  template: `
    <ng-template
      slSearchArea
      #area="slSearchArea"
      [placeholder]="messages.SEARCH_EVENTS(page.group()?.name)"
    >
      <sl-search-content contentType="EVENT" [groupHashes]="page.hash()" [query]="area.query()" />
    </ng-template>
    @if (canCreateEvent()) {
      <div class="page-actions">
        <sl-btn responsive icon="sl-add" (pressed)="create()">{{ messages.CREATE_EVENT }}</sl-btn>
      </div>
    }
    <router-outlet />
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
    /* The events below have a margin of their own. */
    .page-actions {
      align-self: end;
      margin-bottom: -0.5rem;
      padding: 1.5rem 1.75rem 0;
    }
    @media (width < 960px) {
      .page-actions {
        order: 1;
        align-self: stretch;
        min-width: 0;
        margin: auto 0 0;
        padding: 0.625rem 1rem;
      }
    }
  `,
})
export class ViewGroupEventsPageComponent {
  private readonly builder = inject(ContentBuilderService);
  private readonly groups = inject(GroupsFacade);
  private readonly router = inject(Router);
  protected readonly page = inject(GroupPageService);

  protected readonly messages = GroupPageMessages;
  /**
   * Runs again when the page's group changes, and passes undefined as long as there is none.
   */
  protected readonly canCreateEvent = computed(() =>
    this.groups.canPostContentTypeToGroup(
      this.page.group(),
      Permission.GROUP_CONTENT_EVENTS_CREATE,
    ),
  );

  /**
   * The rank is refreshed only if the details aren't being loaded at that moment, as when the user
   * switches to this tab on a page that is already loaded. The signal is read once and outside an
   * effect, so a load that ends later doesn't trigger a refresh.
   */
  constructor() {
    // Somebody who was removed from the group would only see that it has no events.
    if (!this.page.loaded.isLoading()) void this.groups.refreshRank(this.page.hash());
  }

  protected create(): void {
    // Without 'preserve', the router would drop the current query parameters.
    void this.router.navigate(this.builder.createRoute(ContentTypeString.EVENT), {
      queryParamsHandling: 'preserve',
    });
  }
}
