/*
 * Works out what the header of a page shows: links, breadcrumbs and title. Each page can pass its
 * own links and breadcrumbs as inputs; otherwise they come from the navigation services, and the
 * title follows from the breadcrumbs. After rendering, an effect looks up the open page among the
 * links and scrolls the row just far enough to show it.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type ElementRef,
  type TemplateRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { BadgeManagerService, BadgeName } from '#app/core/loading/badge-manager-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { GlobalSearchService } from '#app/shell/search/global-search-service.ts';
import { SlPersonAvatarComponent } from '#app/session/person-avatar/sl-person-avatar-component.ts';
import type {
  Breadcrumb,
  SecondaryNavigationItem,
} from '#app/shell/navigation/secondary-navigation-item.ts';
import { BreadcrumbService } from '#app/shell/navigation/breadcrumb-service.ts';
import { LayoutNavigationTexts } from '#app/shell/navigation/layout-navigation-texts.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { CONVERSATION_FEED } from './conversation-feed.ts';
import { ScrollByDragDirective } from './scroll-by-drag-directive.ts';

/**
 * The header of a page: the module's title, its pages, and the signed-in user. Pages with
 * breadcrumbs or links of their own put such a header into `sl-portal-layout-header`.
 */
@Component({
  selector: 'sl-layout-header',
  imports: [
    NgTemplateOutlet,
    RouterLink,
    ScrollByDragDirective,
    SlIconComponent,
    SlPersonAvatarComponent,
    SlTagComponent,
  ],
  templateUrl: './layout-navigation-bar-component.html',
  styleUrl: './layout-navigation-bar-component.css',
})
export class LayoutNavigationBarComponent {
  private readonly breadcrumbService = inject(BreadcrumbService);
  private readonly overlayHost = inject(OverlayHost);
  private readonly streams = inject(StreamManager);
  protected readonly sorla = inject(SorlaFacade);
  protected readonly badges = inject(BadgeManagerService);
  protected readonly navigation = inject(NavigationService);
  protected readonly search = inject(GlobalSearchService);

  /**
   * Only a missing menu falls back to the navigation's links. An empty array counts as given and
   * shows none, because `??` replaces just null and undefined. The same holds for `breadcrumbs`.
   */
  readonly menu = input<readonly SecondaryNavigationItem[]>();
  readonly breadcrumbs = input<readonly Breadcrumb[]>();
  readonly showUtilityNav = input(true);

  protected readonly pages = computed(
    () => this.menu() ?? this.navigation.secondaryNavigationRoutes(),
  );
  protected readonly trail = computed(
    () => this.breadcrumbs() ?? this.breadcrumbService.breadcrumb(),
  );
  /**
   * The last breadcrumb names the page: a trail of "People" and "Class 4b" gives "Class 4b". An
   * empty trail has no last entry, so the module's title is used.
   */
  protected readonly title = computed(
    () => this.trail().at(-1)?.title ?? this.navigation.primaryTitle(),
  );
  protected readonly badgeNames = BadgeName;
  protected readonly texts = LayoutNavigationTexts;

  /**
   * Reading a required query before the view exists throws, so it is read only after rendering.
   */
  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');

  constructor() {
    // On phones, the row of links is wider than the screen, so scroll to the open page's link.
    afterRenderEffect(onCleanup => {
      // The index also picks the element below, so the row must hold one child per page, in the
      // same order. If no page is active, the index is -1, no child is found and nothing scrolls.
      const index = this.pages().findIndex(page => this.navigation.isRouteActive(page));
      const row = this.row().nativeElement;
      const tab = row.children[index];
      if (!tab || !('IntersectionObserver' in globalThis)) return;
      // An observer measures after the frame's layout. Measuring here would lay out a new page
      // twice.
      const observer = new IntersectionObserver(
        ([entry]) => {
          // One measurement is enough. An observer that kept running would pull the row back
          // whenever the user scrolled the link out of view.
          observer.disconnect();
          const { boundingClientRect: place, rootBounds: view } = entry!;
          if (!view) return;
          // At most one of the two terms applies to a link narrower than the row. With a view from
          // 0 to 360, a link from 340 to 420 scrolls the row by 60, one from -50 to 30 scrolls it
          // by -50, and one that is fully visible leaves it alone.
          row.scrollLeft +=
            Math.max(0, place.right - view.right) + Math.min(0, place.left - view.left);
        },
        { root: row },
      );
      observer.observe(tab);
      // Covers the case that the effect runs again, or the header is removed, before the observer
      // has reported.
      onCleanup(() => observer.disconnect());
    });
  }

  protected refreshConversations(): void {
    void this.streams.restartStreams(CONVERSATION_FEED);
  }

  protected openMenu(origin: HTMLElement, menu: TemplateRef<unknown>, ariaLabel: string): void {
    this.overlayHost.openPopover(origin, menu, { ariaLabel });
  }
}
