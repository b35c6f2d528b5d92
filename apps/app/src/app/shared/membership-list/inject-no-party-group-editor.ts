import { inject, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import type { MembershipListRow } from './membership-list-row.ts';
import {
  NoPartyGroupEditComponent,
  type NoPartyGroupEditData,
} from './edit/no-party-group-edit-component.ts';

/**
 * Opens the editor for a module's no-party groups. `outcomes` contains the messages for its
 * results.
 */
export function injectNoPartyGroupEditor(
  defaultFlag: MembershipListFlag,
  outcomes: Readonly<Partial<Record<ModalOverlayActionType, string>>>,
) {
  const overlays = inject(ModalOverlayService);
  const snackBar = inject(SystemAlertSnackBarService);
  const changed = new Subject<void>();
  const newId = signal(0);
  return {
    /** Pass this to `refreshList` of the table that shows the groups. */
    changed,
    /** The ID of the group that was created last. */
    newId: newId.asReadonly(),
    /** Without a list, the editor creates a new group. */
    open: (list?: MembershipListRow): void => {
      const data: NoPartyGroupEditData = { list, defaultFlag };
      const editor = overlays.open<MembershipListRow>(NoPartyGroupEditComponent, { data });
      editor.afterClosed.subscribe(({ type, data: saved }) => {
        const outcome = outcomes[type];
        if (!outcome) return;
        snackBar.success(outcome);
        if (type === ModalOverlayActionType.CREATE) newId.set(saved!.id!);
        changed.next();
      });
    },
  };
}
