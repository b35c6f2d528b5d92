import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { ASSIGNER_ACTIONS } from './assigner-actions.ts';
import {
  type SelectionAssignerParams,
  SelectionAssignerRoutes,
} from './selection-assigner-routes.ts';

/** Opens the assigner above the page, with one of the registered actions. */
@Service()
export class SelectionAssignerOpener {
  private readonly access = inject(NavigationAccessChecker);
  private readonly actions = inject(ASSIGNER_ACTIONS);
  private readonly peopleSelector = inject(PeopleSelectorService);
  private readonly router = inject(Router);

  /**
   * Whether the action and its form are available to the signed-in person. It reads signals, so
   * templates can call it.
   */
  canOpen(path: string): boolean {
    const action = this.actions()[path];
    return !!action && this.peopleSelector.hasForm(action.form) && this.access.canAccess(action);
  }

  async open(path: string, queryParams: SelectionAssignerParams = {}): Promise<void> {
    const outlets = {
      [OverlayOutlet.OVERLAY]: null,
      [OverlayOutlet.MODAL]: [SelectionAssignerRoutes.ROOT, path],
    };
    await this.router.navigate(['/', { outlets }], { queryParams, queryParamsHandling: 'merge' });
  }
}
