/*
 * Asks a question in a warning dialog and tells whether it was confirmed.
 */
import { firstValueFrom } from 'rxjs';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalData,
  type SystemAlertModalService,
  SystemAlertModalType,
} from '#ui/alert-modal';
import { PeopleSelectorMessages } from './people-selector-messages.ts';

export async function askToConfirm(
  modals: SystemAlertModalService,
  question: SystemAlertModalData,
): Promise<boolean> {
  // The question is spread last, so it can replace the type and the buttons.
  const modal = await modals.open({
    modalType: SystemAlertModalType.WARNING,
    confirmActionBtn: PeopleSelectorMessages.CONFIRM,
    closeBtn: PeopleSelectorMessages.CANCEL,
    ...question,
  });
  // If closed completes without a value, the default prevents a rejection and the answer is no.
  const answer = await firstValueFrom(modal.closed, { defaultValue: undefined });
  return answer?.type === SystemAlertCloseEventType.CONFIRM;
}
