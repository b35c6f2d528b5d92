import { inject } from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { FailureService } from '../failure/failure-service.ts';
import { ModalOverlayActionType } from '../overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '../overlay/modal-overlay-ref.ts';
import type { CrudAction } from './create-crud-form.ts';

const { CLOSE, CREATE, DELETE, SUBMIT } = ModalOverlayActionType;
const CLOSE_TYPES = { create: CREATE, update: SUBMIT, delete: DELETE } as const;

/** The message for each action. Actions without a message use that of "update". */
type ActionTexts = Readonly<Partial<Record<CrudAction, string>>> & { readonly update: string };

/**
 * The part of `createCrudForm`'s configuration that closes an editor's overlay. The overlay closes
 * with CREATE, SUBMIT or DELETE and the result; after a failed call it stays open. Without
 * `succeeded`, the caller shows the success message.
 */
export function injectOverlayOutcome(failed: ActionTexts, succeeded?: ActionTexts) {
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
