import { inject } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { BmMessages } from './bm-messages.ts';

type Action = 'create' | 'update' | 'delete';

interface EditorTexts {
  readonly DELETE_CONFIRM_TITLE: string;
  readonly DELETE_CONFIRM_DISCARD_TITLE: string;
  readonly SUCCEEDED: Partial<Record<Action, string>>;
  readonly FAILED: Record<Action, string>;
}

/**
 * The part of `createCrudForm`'s configuration that the four editors share: their questions and
 * messages.
 */
export function injectEditorSupport<Result>(
  texts: EditorTexts,
  close: (action?: Action, result?: Result) => void,
) {
  const askToDelete = injectAskToDelete();
  const failures = inject(FailureService);
  const snackBar = inject(SystemAlertSnackBarService);
  return {
    discardQuestion: texts.DELETE_CONFIRM_DISCARD_TITLE,
    onDelete: () => askToDelete(texts.DELETE_CONFIRM_TITLE, BmMessages.DELETE),
    onCancel: () => close(),
    onSuccess(action: Action, result: Result) {
      const text = texts.SUCCEEDED[action];
      if (text) snackBar.success(text);
      close(action, result);
    },
    onError: (action: Action, error: unknown) => failures.show(texts.FAILED[action], error),
  };
}
