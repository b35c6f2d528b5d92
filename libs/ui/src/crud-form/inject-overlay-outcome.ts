import { inject } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { FailureService, type FailureText } from '../failure/failure-service.ts';
import { ModalOverlayActionType } from '../overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '../overlay/modal-overlay-ref.ts';
import type { CrudAction } from './create-crud-form.ts';

const { CLOSE, CREATE, DELETE, SUBMIT } = ModalOverlayActionType;
const CLOSE_TYPES = { create: CREATE, update: SUBMIT, delete: DELETE } as const;

/** The message for each action. Actions without a message use that of "update". */
type ActionTexts<Text = string> = Readonly<Partial<Record<CrudAction, Text>>> & {
  readonly update: Text;
};

/**
 * The part of `createCrudForm`'s configuration that closes an editor's overlay. The overlay closes
 * with CREATE, SUBMIT or DELETE and the result; after a failed call it stays open. Without
 * `succeeded`, the caller shows the success message.
 */
export function injectOverlayOutcome(failed: ActionTexts<FailureText>, succeeded?: ActionTexts) {
  const failures = inject(FailureService);
  const overlay = inject(ModalOverlayRef);
  const snackBar = inject(SystemAlertSnackBarService);
  return {
    onCancel: () => overlay.close(CLOSE),
    onSuccess(action: CrudAction, result?: unknown): void {
      overlay.close(CLOSE_TYPES[action], result);
      if (succeeded) snackBar.success(succeeded[action] ?? succeeded.update);
    },
    onError: (action: CrudAction, error: unknown) =>
      failures.show(failed[action] ?? failed.update, error),
  };
}
