import { inject } from '@angular/core';
import { Subject } from 'rxjs';
import type { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import type { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import type { MembershipListRow } from './membership-list-row.ts';
import {
  NoPartyGroupEditComponent,
  type NoPartyGroupEditData,
} from './edit/no-party-group-edit-component.ts';

/** Edits the no-party groups of a module. `outcomes` says what was done. */
export function injectNoPartyGroupEditor(
  defaultFlag: MembershipListFlag,
  outcomes: Readonly<Partial<Record<ModalOverlayActionType, string>>>,
) {
  const overlays = inject(ModalOverlayService);
  const snackBar = inject(SystemAlertSnackBarService);
  const changed = new Subject<void>();
  return {
    /** For the `refreshList` of the table that shows the groups. */
    changed,
    /** Without a group the editor creates one. */
    open: (list?: MembershipListRow): void => {
      const data: NoPartyGroupEditData = { list, defaultFlag };
      overlays.open(NoPartyGroupEditComponent, { data }).afterClosed.subscribe(({ type }) => {
        const outcome = outcomes[type];
        if (!outcome) return;
        snackBar.success(outcome);
        changed.next();
      });
    },
  };
}
