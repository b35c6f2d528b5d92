import { inject } from '@angular/core';
import { FailureService } from '../failure/index.ts';
import { ModalOverlayActionType, ModalOverlayRef } from '../overlay/index.ts';
import type { CrudAction } from './create-crud-form.ts';

const { CLOSE, CREATE, DELETE, SUBMIT } = ModalOverlayActionType;
const CLOSE_TYPES = { create: CREATE, update: SUBMIT, delete: DELETE } as const;

/** What to say when an action fails. An action without a text has that of "update". */
type FailureTexts = Readonly<Partial<Record<CrudAction, string>>> & { readonly update: string };

/**
 * The part of `createCrudForm`'s configuration by which an editor closes its overlay: with CREATE, SUBMIT
 * or DELETE and the result, or not at all if the call fails.
 */
export function injectOverlayOutcome(failed: FailureTexts) {
  const failures = inject(FailureService);
  const overlay = inject(ModalOverlayRef);
  return {
    onCancel: () => overlay.close(CLOSE),
    onSuccess: (action: CrudAction, result: unknown) => overlay.close(CLOSE_TYPES[action], result),
    onError: (action: CrudAction, error: unknown) =>
      failures.show(failed[action] ?? failed.update, error),
  };
}
