/*
 * Draws the feed in pages, with the gallery's strip above it, or a message when the community
 * module is off. The list can take its first page from EarlyFeed, which may have requested it
 * during the start-up, and gets others through ContentFeedService. After the first rendering the
 * component dispatches an action to the store. It also listens to the router while it lives, and
 * scrolls up and restarts the list when Home is pressed.
 */
import { Component, ElementRef, afterNextRender, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { ContentFeedService } from '#app/community/content/content-feed-service.ts';
import { CurrentGroupContextService } from '#app/community/content/current-group-context-service.ts';
import { injectContentList } from '#app/community/content/inject-content-list.ts';
import { SlContentFeedItemComponent } from '#app/community/content-cards/components/sl-content-feed-item-component.ts';
import { SlTopOfFeedComponent } from '#app/community/gallery/components/sl-top-of-feed-component.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { EarlyFeed, FEED_PAGE } from './early-feed.ts';
import { HomeConstants, HomeRoute } from './home-constants.ts';
import { SlHomeActionButtonComponent } from './sl-home-action-button-component.ts';

/** The first page: the content of the Sorla and of the user's groups. */
@Component({
  selector: 'sl-home-feed',
  imports: [
    SlContentFeedItemComponent,
    SlEmptyStateComponent,
    SlHomeActionButtonComponent,
    SlPagedScrollerComponent,
    SlStreamItemDirective,
    SlTopOfFeedComponent,
  ],
  template: `
    <sl-home-action-button />
    <div class="column">
      @if (communityEnabled()) {
        @if (galleryEnabled()) {
          @defer {
            <sl-top-of-feed class="gallery above-cards" />
          } @placeholder {
            <div class="gallery above-cards"></div>
          }
        }
        <sl-paged-scroller [dataSource]="feed" [bufferAmount]="3" [loadThreshold]="3">
          <ng-template let-item [slStreamItem]="feed">
            <sl-content-feed-item [content]="item" />
          </ng-template>
          <sl-empty-state
            imageAsset="assets/empty-home/post-ftue-graphic.svg"
            [title]="messages.FEED_EMPTY"
            [subtitle]="canPost() ? messages.FEED_EMPTY_HINT : ''"
          />
        </sl-paged-scroller>
      } @else {
        <sl-empty-state [title]="messages.MODULE_OFF" [subtitle]="messages.MODULE_OFF_HINT" />
      }
    </div>
  `,
  styleUrl: './home-page.css',
  styles: `
    .gallery {
      display: block;
      min-height: 89px;
      margin-bottom: 0.5rem;
    }
  `,
})
export class SlHomeFeedComponent {
  private readonly sorla = inject(SorlaFacade);

  protected readonly messages = HomeConstants;
  /**
   * Taken off the service without its object, so it has to remain a signal or an arrow function
   * that doesn't depend on how it is called.
   */
  protected readonly canPost = inject(CurrentGroupContextService).canPostContent;
  protected readonly communityEnabled = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED),
  );
  /**
   * The strip's code is deferred. Until it arrives, a placeholder with the same classes, and so
   * the same minimum height, keeps the cards from jumping.
   */
  protected readonly galleryEnabled = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.PHOTO_GALLERY_ENABLED),
  );
  /**
   * The filter is the one that EarlyFeed requests with, so a page taken from there fits this list.
   * EarlyFeed hands its page out once, and a later call gets undefined until it is started again.
   */
  protected readonly feed = injectContentList({
    streamName: 'HomeFeed',
    filter: FEED_PAGE.filter,
    fetch: inject(ContentFeedService).getContentFeed,
    takeFirstPage: inject(EarlyFeed).take,
  });

  constructor() {
    // The injections are made here, because inject throws in callbacks that run later, outside the
    // injection context.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const store = inject(Store);
    afterNextRender(() => store.dispatch(AppActions.showStudentId()));

    // Pressing "Home" navigates to the module's URL, which reloads the feed.
    inject(Router)
      .events.pipe(takeUntilDestroyed())
      .subscribe(event => {
        // The event's url is the address as requested, before the redirect to the feed's tab. A
        // press therefore gives "/home", while opening "/home/feed" directly doesn't match.
        // Comparing urlAfterRedirects would miss the press.
        const isPressed = event instanceof NavigationEnd && event.url === `/${HomeRoute.ROOT}`;
        const { entries, error, frontExhausted } = this.feed;
        // True while the list has no entries, no end and no error, so its first page is still to
        // come. This is the case when Home is opened from another page, as the navigation ends
        // after the component is created, and a restart would then repeat the load. An empty feed
        // that has reached its end, or one that failed, can be restarted.
        const isFirstPageDue = !entries().length && !frontExhausted() && !error();
        if (!isPressed || isFirstPageDue) return;
        host.scrollIntoView();
        void this.feed.restart();
      });
  }
}
