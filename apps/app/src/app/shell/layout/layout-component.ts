import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  untracked,
  viewChild,
} from '@angular/core';
import { PRIMARY_OUTLET, Router, RouterOutlet, type RouterStateSnapshot } from '@angular/router';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlScrollTargetDirective } from '#ui/scroll-target/sl-scroll-target-directive.ts';
import { GlobalSearchComponent } from '#app/shell/search/global-search-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { LayoutNavigationBarComponent } from '#app/shell/header/layout-navigation-bar-component.ts';
import { LayoutGlobalMenuComponent } from './layout-global-menu-component.ts';
import { LayoutNavigationTexts } from '#app/shell/navigation/layout-navigation-texts.ts';
import { LayoutPrimaryMobileNavComponent } from './layout-primary-mobile-nav-component.ts';
import { LayoutPrimaryNavComponent } from './layout-primary-nav-component.ts';
import { LayoutPullDownComponent } from './layout-pull-down-component.ts';
import { SlOverlayComponent } from '#app/shell/overlay/sl-overlay-component.ts';
import { PortalLayoutService } from '#app/shell/portal/portal-layout-service.ts';

/** The longest pause between the presses of a double tap, in milliseconds. */
const DOUBLE_TAP = 500;

/** The frame around every page of a signed-in user. */
@Component({
  selector: 'sl-layout',
  imports: [
    GlobalSearchComponent,
    LayoutGlobalMenuComponent,
    LayoutNavigationBarComponent,
    LayoutPrimaryMobileNavComponent,
    LayoutPrimaryNavComponent,
    LayoutPullDownComponent,
    NgTemplateOutlet,
    RouterOutlet,
    SlOverlayComponent,
    SlScrollTargetDirective,
  ],
  templateUrl: './layout-component.html',
  styleUrl: './layout-component.css',
})
export default class LayoutComponent {
  private readonly overlayHost = inject(OverlayHost);
  private readonly router = inject(Router);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly authInfo = inject(AuthInfoService).authInfo;
  private readonly unsavedChanges = inject(UnsavedChanges);
  private readonly media = inject(MediaService);
  protected readonly isMobileView = this.media.isMobileView;
  /**
   * On a phone on its side the header and the modules scroll with the page. Both stand above it, because
   * the end of a long list is out of reach.
   */
  protected readonly scrollsBars = computed(() => this.isMobileView() && this.media.isShort());
  protected readonly portals = inject(PortalLayoutService);
  protected readonly skipLabel = LayoutNavigationTexts.SKIP;

  /**
   * Changes with the Sorla, so that the current page and its overlay start anew. After the change,
   * the user may land on the same page.
   */
  protected readonly shownSorla = computed(() => {
    this.router.lastSuccessfulNavigation();
    return [untracked(this.sorlaFacade.sorlaInfo)?.hash];
  });

  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly path = computed(() => {
    this.router.lastSuccessfulNavigation();
    return String(this.router.parseUrl(this.router.url).root.children[PRIMARY_OUTLET]);
  });

  constructor() {
    let before: string | undefined;
    afterRenderEffect(() => {
      const isNewPage = before !== undefined && before !== this.path();
      before = this.path();
      // The pressed link is often removed with the previous page, which leaves the focus on the body.
      if (isNewPage && document.activeElement === document.body)
        this.content().nativeElement.focus({ preventScroll: true });
    });
  }

  /** Asks about unsaved changes, unless the person has signed out or the Sorla has changed. */
  mayNavigate(next: RouterStateSnapshot): true | Promise<boolean> {
    const isSameSorla = this.shownSorla()[0] === this.sorlaFacade.sorlaInfo()?.hash;
    if (!this.authInfo() || !isSameSorla) this.unsavedChanges.release();
    return this.unsavedChanges.mayNavigate(next);
  }

  protected openDrawer(): void {
    const drawer = this.overlayHost.openDrawer(LayoutPrimaryNavComponent, {
      ariaLabel: LayoutNavigationTexts.MODULES,
    });
    // The second press of a double tap lands beside the drawer and would close it.
    drawer.disableClose = true;
    setTimeout(() => (drawer.disableClose = false), DOUBLE_TAP);
  }
}
