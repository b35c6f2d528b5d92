/*
 * Opens the success dialog and lets a timer close it, while the caller gets the modal back at
 * once.
 */
import { Service, inject } from '@angular/core';
import { type SlModal, SlModalService } from '../modal/sl-modal-service.ts';
import { SlSuccessDialogComponent } from './sl-success-dialog-component.ts';

/** Shows a success for a moment. */
@Service()
export class SlSuccessDialogService {
  private readonly modals = inject(SlModalService);

  /**
   * The delay is in milliseconds. Each option has its own default, so `open({ text: 'Saved' })`
   * closes after 2000.
   */
  open({ text = 'Success!', timeoutDelay = 2000 } = {}): SlModal {
    const modal = this.modals.openComponent(SlSuccessDialogComponent, {
      full: true,
      animation: 'fade',
      data: text,
    });
    setTimeout(() => modal.close(), timeoutDelay);
    return modal;
  }
}
