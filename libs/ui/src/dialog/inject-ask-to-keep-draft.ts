import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { OverlayHost } from '../layer/overlay-host.ts';
import { DialogMessages } from './dialog-messages.ts';
import { SlKeepDiscardDialogComponent } from './sl-keep-discard-dialog-component.ts';

interface DraftState {
  /** Whether there is a draft to keep. */
  readonly isChanged: boolean;
  /** A file that is still being uploaded can't be kept. */
  readonly isUploading: boolean;
}

/**
 * Returns a function that asks what to do with a draft when its editor closes. It resolves to
 * undefined if the user stays, and to "keep" without a question if nothing can be lost.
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
