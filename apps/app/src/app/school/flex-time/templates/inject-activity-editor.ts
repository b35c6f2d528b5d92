/*
 * Opens the activity editor in an overlay, waits until it closes and confirms a change with a
 * snack bar. The dependencies are injected first, so the outer function needs an injection
 * context, but the returned one can be called at any later time.
 */
import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { FlexTimeActivity } from '#generated/flex_time';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import {
  type ActivityEditData,
  FtmActivityEditComponent,
} from './edit/ftm-activity-edit-component.ts';
import { FtmActivityEditMessages as Messages } from './edit/ftm-activity-edit-messages.ts';

/**
 * Also decides what counts as a change: a result whose type has no entry here is treated like a
 * cancelled editor.
 */
const OUTCOMES: Partial<Record<ModalOverlayActionType, string>> = {
  [ModalOverlayActionType.CREATE]: Messages.SNACKBAR_CREATE,
  [ModalOverlayActionType.SUBMIT]: Messages.SNACKBAR_UPDATE,
  [ModalOverlayActionType.DELETE]: Messages.SNACKBAR_DELETE,
};

/**
 * Returns a function that opens the activity editor. It resolves to the outcome, or to undefined if
 * nothing has changed.
 */
export function injectActivityEditor() {
  const overlays = inject(ModalOverlayService);
  const snackBar = inject(SystemAlertSnackBarService);
  return async (activity?: FlexTimeActivity, copy = false) => {
    const data: ActivityEditData = { id: activity?.id, copy };
    const { afterClosed } = overlays.open<FlexTimeActivity>(FtmActivityEditComponent, { data });
    // The default matters if the overlay closes without emitting a value. Without it,
    // firstValueFrom would reject with an EmptyError.
    const result = await firstValueFrom(afterClosed, { defaultValue: undefined });
    const outcome = result && OUTCOMES[result.type];
    if (!outcome) return undefined;
    snackBar.success(outcome);
    return result;
  };
}
