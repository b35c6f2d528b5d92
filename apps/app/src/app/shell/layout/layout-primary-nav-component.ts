/*
 * Supplies the side column with its links and actions, both when it stands beside the page and
 * when it is the content of a drawer. The two cases differ in whether a `DialogRef` can be
 * injected. What the column shows is held in signals, so a change of role, modules or help updates
 * the links and also `entryCount`, which the styles receive as a custom property. Switching the
 * Sorla and logging out first close the drawer, then hand over to the session services.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { Component, computed, effect, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { CrisisResourcesRoute } from '#domain/student-id/view-id-route.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { FormerPage } from '#app/session/former-page.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SlLogoComponent } from '#app/session/logo/sl-logo-component.ts';
import { SorlaSwitcherService } from '#app/session/sorla-switcher/sorla-switcher-service.ts';
import { HelpCenterService } from './help-center-service.ts';
import { LayoutNavItemComponent } from './layout-nav-item-component.ts';
import { LayoutNavigationTexts } from '#app/shell/navigation/layout-navigation-texts.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { PrimaryNavigationService } from '#app/shell/navigation/primary-navigation-service.ts';

/**
 * The side column: the school, its modules, help and the logout button. On phones it is a drawer.
 */
@Component({
  selector: 'sl-layout-primary-nav',
  imports: [LayoutNavItemComponent, RouterLink, SlBtnComponent, SlIconComponent, SlLogoComponent],
  templateUrl: './layout-primary-nav-component.html',
  styleUrl: './layout-primary-nav-component.css',
  host: { '[class.collapsed]': '!isOpen()', '[style.--entry-count]': 'entryCount()' },
})
export class LayoutPrimaryNavComponent {
  private readonly authService = inject(AuthService);
  private readonly formerPage = inject(FormerPage);
  private readonly permissions = inject(PermissionsService);
  private readonly primaryNavigation = inject(PrimaryNavigationService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaSwitcher = inject(SorlaSwitcherService);

  /**
   * Null when the column isn't inside a dialog, which is why each use has a `?.`.
   */
  protected readonly drawer = inject(DialogRef, { optional: true });
  protected readonly helpCenter = inject(HelpCenterService);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  /**
   * The state belongs to the service, and `toggle` changes it there. It therefore doesn't depend
   * on the life of this component.
   */
  protected readonly isOpen = this.primaryNavigation.isPrimaryNavigationOpen;
  protected readonly navigation = inject(NavigationService);
  protected readonly sorla = this.sorlaFacade.sorlaInfo;
  /**
   * True with two or more Sorlas. A superadmin has the choice even with one or none in the list.
   */
  protected readonly hasChoice = computed(
    () =>
      this.sorlaFacade.allSorlas().length > 1 ||
      this.permissions.hasPermission(Permission.SUPERADMIN),
  );
  /** The links to overlays, such as the feedback form and the page about the application. */
  protected readonly overlays = computed(() => {
    const { FEEDBACK, FEEDBACK_DESCRIPTION, ABOUT, ABOUT_DESCRIPTION, SUICIDE_PREVENTION } =
      this.texts;
    const feedback = {
      path: 'feedback',
      icon: 'sl-chat',
      title: FEEDBACK,
      description: FEEDBACK_DESCRIPTION,
    };
    const about = { path: 'about', icon: 'sl-info', title: ABOUT, description: ABOUT_DESCRIPTION };
    const hotline = {
      path: CrisisResourcesRoute.ROOT,
      icon: 'sl-phone',
      title: SUICIDE_PREVENTION,
      description: SUICIDE_PREVENTION,
    };
    const role = this.permissions.sorlaRoleType();
    // Both student roles get the hotline in place of the feedback form. Any other role, and one
    // that isn't known yet, gets the feedback form, so there are two links in either case.
    const isStudent = role === SorlaRoleType.STUDENT || role === SorlaRoleType.STUDENT_LEADER;
    return [isStudent ? hotline : feedback, about];
  });
  /**
   * The last term stands for the logout button plus, if available, the help. Six modules, two
   * overlays and both of these make 10; without the help it is 9. An entry added to the column has
   * to be counted here as well.
   */
  protected readonly entryCount = computed(
    () =>
      this.navigation.primaryNavigationRoutes().length +
      this.overlays().length +
      (this.helpCenter.isAvailable() ? 2 : 1),
  );
  protected readonly texts = LayoutNavigationTexts;

  constructor() {
    // After a tablet is turned, there may be room for the column, which then replaces the drawer.
    effect(() => {
      // Also runs once at the start, where it does nothing for a column without a drawer.
      if (!this.isMobileView()) this.drawer?.close();
    });
  }

  protected toggle(): void {
    this.primaryNavigation.togglePrimaryNavigation();
  }

  protected async openSorlaSwitcher(): Promise<void> {
    // The drawer goes first, so that the dialog for choosing a Sorla doesn't open on top of it.
    this.drawer?.close();
    const sorla = await this.sorlaSwitcher.openSwitchSorlaModal();
    // Without a choice nothing has changed, so the user stays on the page and sees no message.
    if (!sorla) return;
    this.sorlaSwitcher.showSorlaChangeSuccess();
    // The open page was shown for the previous Sorla, so the user goes on to the start page.
    await this.formerPage.replace('/');
  }

  protected async logout(): Promise<void> {
    // As in `openSorlaSwitcher`, the drawer makes way before the dialog appears. In the fixed
    // column there is nothing to close.
    this.drawer?.close();
    await this.authService.logoutDialog();
  }
}
