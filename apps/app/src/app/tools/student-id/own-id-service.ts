import { Injector, Service, effect, inject, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectSessionKey } from '#app/session/session-key.ts';
import { OfflineIdStore } from './offline-id-store.ts';
import { ID_HOLDER_ROLES, loadViewIdRoutes } from './student-id-routes.ts';

/** Without a feed, people start on the dashboard. */
const START_PAGE = `/${ToolsRoutes.ROOT}/${ToolsRoutes.MY_TOOLS}`;

/**
 * Prepares the user's own ID for use without a connection, and opens it where students need it
 * first.
 */
@Service()
export class OwnIdService {
  private readonly actions = inject(Actions);
  private readonly failures = inject(FailureService);
  private readonly injector = inject(Injector);
  private readonly offline = inject(OfflineIdStore);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly sessionKey = injectSessionKey();
  private readonly sorla = inject(SorlaFacade);
  private wasShown = false;

  startup(): void {
    const { injector } = this;
    const preload = () => void this.preloadCard().catch(this.failures.report);
    effect(() => this.sessionKey() && untracked(preload), { injector });
    this.actions.pipe(ofType(AppActions.showStudentId)).subscribe(() => void this.showStudentId());
    const showOnStartPage = () => {
      this.router.lastSuccessfulNavigation();
      if (this.sessionKey() && this.router.url === START_PAGE)
        untracked(() => void this.showStudentId());
    };
    effect(showOnStartPage, { injector });
  }

  /** In a school without a feed, students come for their ID, so it opens once by itself. */
  private async showStudentId(): Promise<void> {
    const isWanted =
      this.sorla.getModuleEnabled(ModuleToggleKey.STUDENT_ID_ENABLED) &&
      !this.sorla.getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED) &&
      ID_HOLDER_ROLES.some(role => this.permissions.hasRoleType(role));
    if (this.wasShown || !isWanted) return;
    this.wasShown = true;
    await this.router.navigate(viewIdCommands());
  }

  /** The stored copy is useless unless the card's code has loaded before the connection is lost. */
  private async preloadCard(): Promise<void> {
    if (!(await this.offline.hasCopy())) return;
    const hasQrCode = this.sorla.getSetting('ID_BARCODE_TYPE') === 'QR Code';
    await Promise.all([loadViewIdRoutes(), hasQrCode && import('uqr')]);
  }
}
