import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { OverlayHost } from '../layer/overlay-host.ts';
import {
  type ConfirmationDialogData,
  type ConfirmationDialogResult,
  SlConfirmationDialogComponent,
} from './sl-confirmation-dialog-component.ts';

/**
 * Returns a function that asks before something is deleted, and resolves to whether the user
 * agreed.
 */
export function injectAskToDelete() {
  const host = inject(OverlayHost);
  return async (description: string, deleteBtn: string): Promise<boolean> => {
    const { closed } = host.openDialog<ConfirmationDialogResult, ConfirmationDialogData>(
      SlConfirmationDialogComponent,
      { data: { text: { description, deleteBtn } } },
    );
    return !!(await firstValueFrom(closed))?.confirmed;
  };
}
