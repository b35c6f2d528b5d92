import { inject } from '@angular/core';
import { type CanActivateFn, Router, type Routes } from '@angular/router';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { pageBeneath } from './page-beneath.ts';
import type { SelectionAssignerActions } from './assigner-actions.ts';
import { SelectionAssignerMessages } from './selection-assigner-messages.ts';
import { SelectionAssignerModalComponent } from './selection-assigner-modal-component.ts';
import { SelectionAssignerOpener } from './selection-assigner-opener.ts';

const offerGuard: CanActivateFn = ({ url: [action] }, { url }) => {
  if (action && inject(SelectionAssignerOpener).canOpen(action.path)) return true;
  inject(SystemAlertSnackBarService).warning(SelectionAssignerMessages.NOT_OFFERED);
  return pageBeneath(inject(Router), url);
};

export const selectionAssignerRouting = (actions: SelectionAssignerActions): Routes => [
  ...Object.entries(actions).map(([path, { form, load }]) => ({
    path,
    component: SelectionAssignerModalComponent,
    canActivate: [offerGuard],
    data: { form },
    resolve: { action: load },
  })),
  { path: '**', canActivate: [offerGuard], children: [] },
];
