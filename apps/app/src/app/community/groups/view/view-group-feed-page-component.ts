/*
 * Shows the header, the gallery and the feed of a group, and opens the member list if a link asked
 * for it. The page service supplies the group, and its hash becomes the filter of the feed. If the
 * feed is refused, the page service refreshes the user's rank. The wish to see the members arrives
 * in the state of the navigation: an effect waits until the header exists and the navigation has
 * ended, removes the flag from the history entry and then opens the list.
 */
import { Location } from '@angular/common';
import { Component, computed, effect, inject, untracked, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { ContentBuilderService } from '#app/community/content/content-builder-service.ts';
import { ContentFeedService } from '#app/community/content/content-feed-service.ts';
import { injectContentList } from '#app/community/content/inject-content-list.ts';
import { SlContentFeedItemComponent } from '#app/community/content-cards/components/sl-content-feed-item-component.ts';
import { SlAddContentComponent } from '#app/community/content/components/sl-add-content-component.ts';
import { SlEllipsisComponent } from '#app/community/content/components/sl-ellipsis-component.ts';
import { menuPosition } from '#app/core/loading/menu-position.ts';
import { SlModuleEnabledDirective } from '#app/session/module-enabled/sl-module-enabled-directive.ts';
import { GroupContextMenuService } from '../group-context-menu-service.ts';
import { GroupPageMessages } from '../groups-messages.ts';
import { GroupDetailsComponent } from './group-details-component.ts';
import { GroupGalleryComponent } from './group-gallery-component.ts';
import { GroupPageService } from './group-page-service.ts';

/** The feed of a group. */
@Component({
  selector: 'sl-view-group-feed-page',
  imports: [
    GroupDetailsComponent,
    GroupGalleryComponent,
    SlAddContentComponent,
    SlContentFeedItemComponent,
    SlEllipsisComponent,
    SlEmptyStateComponent,
    SlModuleEnabledDirective,
    SlPagedScrollerComponent,
    SlStreamItemDirective,
  ],
  template: `
    @if (page.group(); as group) {
      <sl-group-details [group]="group" [groupDetails]="page.details()">
        @if (menu.hasActions(group)) {
          <sl-ellipsis
            class="group-name-suffix"
            (click)="menu.onGroupContextMenu({ group, ...menuPosition($event) })"
          />
        }
      </sl-group-details>
      <div class="columns">
        <aside>
          <sl-add-content [label]="messages.ADD" [entries]="builder.addMenuEntries()" />
          <sl-group-gallery *slModuleEnabled="galleryModule" [group]="group" />
        </aside>
        <sl-paged-scroller
          [dataSource]="feed"
          [filter]="filter()"
          [bufferAmount]="3"
          [loadThreshold]="3"
        >
          <ng-template let-item [slStreamItem]="feed">
            <sl-content-feed-item [content]="item" />
          </ng-template>
          <sl-empty-state [title]="messages.FEED_EMPTY" />
        </sl-paged-scroller>
      </div>
    }
  `,
  styleUrls: ['./group-tab.css', './view-group-feed-page-component.css'],
})
export class ViewGroupFeedPageComponent {
  protected readonly builder = inject(ContentBuilderService);
  protected readonly menu = inject(GroupContextMenuService);
  protected readonly page = inject(GroupPageService);
  private readonly header = viewChild(GroupDetailsComponent);

  protected readonly messages = GroupPageMessages;
  protected readonly menuPosition = menuPosition;
  protected readonly galleryModule = ModuleToggleKey.PHOTO_GALLERY_ENABLED;
  /**
   * Read once to create the feed and bound to the scroller, which also gets later values. It has
   * to stay above `feed` and below `page`, since the initialiser of `feed` already reads it.
   */
  protected readonly filter = computed(() => ({ groupHashes: this.page.hash() }));
  protected readonly feed = injectContentList({
    streamName: 'viewGroupFeed',
    filter: this.filter(),
    fetch: inject(ContentFeedService).getContentFeed,
  });

  constructor() {
    // `watchForRefusal` creates an effect, so it is called here, where an injection context
    // exists.
    this.page.watchForRefusal(this.feed);
    const location = inject(Location);
    const router = inject(Router);
    // The navigation that was dealt with last. Without it, a header that is created anew would
    // open the list again for the same navigation. It is a plain variable, so setting it doesn't
    // run the effect again.
    let handled: unknown;
    effect(() => {
      // Reading these signals makes the effect run again when the header appears or another
      // navigation succeeds, so returning early loses nothing.
      const header = this.header();
      const navigation = router.lastSuccessfulNavigation();
      // The page is rendered before the navigation to it has ended.
      if (!header || router.currentNavigation() || navigation === handled) return;
      // Set before the flag is checked, so that a navigation without the flag counts as handled
      // too.
      handled = navigation;
      // Set by links that open the list of members.
      if (!navigation?.extras.state?.['viewMembers']) return;
      // The history entry keeps it, so the list would open again with a reload or on Back.
      const state = { ...(location.getState() as object), viewMembers: undefined };
      // Replaces the current entry without navigating. `path(true)` keeps the fragment of the
      // address, and the copied state keeps the other keys, such as those the router stores there.
      location.replaceState(location.path(true), '', state);
      // `openMemberList` reads the group. Untracked, that doesn't make the effect depend on the
      // group.
      untracked(() => header.openMemberList());
    });
  }
}
