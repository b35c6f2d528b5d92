import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { OverlayHost } from '../layer/overlay-host.ts';
import { DialogMessages } from './dialog-messages.ts';
import { SlKeepDiscardDialogComponent } from './sl-keep-discard-dialog-component.ts';

interface DraftState {
  /** Whether there is anything to keep. */
  readonly isChanged: boolean;
  /** A file that is still being uploaded is lost either way. */
  readonly isUploading: boolean;
}

/**
 * Asks what becomes of a draft when its editor closes. Resolves to undefined if the user stays, and to "keep"
 * without a question where nothing can be lost.
 */
export function injectAskToKeepDraft() {
  const host = inject(OverlayHost);
  return async ({
    isChanged,
    isUploading,
  }: DraftState): Promise<'keep' | 'discard' | undefined> => {
    if (!isChanged && !isUploading) return 'keep';
    const dialog = host.openDialog<'keep' | 'discard'>(SlKeepDiscardDialogComponent);
    if (isUploading) dialog.componentRef!.setInput('message', DialogMessages.UPLOAD_LOST);
    dialog.componentRef!.setInput('disableSaveButton', !isChanged);
    return firstValueFrom(dialog.closed, { defaultValue: undefined });
  };
}
