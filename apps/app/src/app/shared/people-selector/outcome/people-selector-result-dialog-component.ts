/*
 * Shows one result as a success or an error and closes with the user's answer. The injected data
 * decides everything when the dialog is created: the buttons, the sound and whether a timer closes
 * it. A button, a key or the timer can end the dialog, and only the "continue" button yields the
 * action "continue".
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, DestroyRef, inject, resource } from '@angular/core';
import { StudentIdPresetSize } from '#domain/student-id/student-id-image-path.ts';
import { AudioPlayerService } from '#platform/audio/audio-player-service.ts';
import { PingSound } from '#platform/audio/ping-sound.ts';
import { SystemAlertCloseTimeout } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import type { PeopleSelectorDialogData, PeopleSelectorDialogResult } from '../outcome-data.ts';
import { PeopleSelectorDialogMessages } from './outcome-messages.ts';

/**
 * Shows the result for one person or for all. A success closes after a moment, a refusal stays
 * until it is answered.
 */
@Component({
  selector: 'sl-ps-result-dialog',
  imports: [DialogFrameComponent, LayerTitleDirective, SlAvatarComponent, SlIconComponent],
  templateUrl: './people-selector-result-dialog-component.html',
  styleUrl: './people-selector-result-dialog-component.css',
  host: { '[class.error]': 'isError' },
})
export class PeopleSelectorResultDialogComponent {
  private readonly images = inject(StudentIdImageService);
  protected readonly data = inject<PeopleSelectorDialogData>(DIALOG_DATA);
  /**
   * A missing type counts as a success. The fields below depend on this one, and it on `data`, so
   * their order matters.
   */
  protected readonly isError = this.data.type === 'error';
  /**
   * A success gets no buttons, even if the data contains labels for them.
   */
  protected readonly actions = this.isError ? this.makeActions() : [];
  protected readonly messages = PeopleSelectorDialogMessages;

  protected readonly photo = resource({
    // Without a picture the params are undefined, and a resource doesn't run its loader then.
    params: () => this.data.profilePicture,
    loader: ({ params }) =>
      this.images.getFilePathToStudentIdImage(params, StudentIdPresetSize.THUMB),
  });

  constructor() {
    const dialog = inject<DialogRef<PeopleSelectorDialogResult>>(DialogRef);
    const { audioAlerts, closeTimeout } = this.data;

    // A hand scanner ends each code with Enter, which must never press "continue".
    dialog.keydownEvents.subscribe(event => {
      if (event.key !== 'Enter' && event.key !== 'Escape') return;
      // Keeps Enter from also clicking the focused button. Closing without a result means that no
      // button was pressed.
      event.preventDefault();
      dialog.close();
    });

    // An explicit 0 is kept by `??` but starts no timer below, so even a success then stays open.
    // An error with 5000 closes after five seconds, while one without a value waits for the user.
    const timeout = closeTimeout ?? (this.isError ? undefined : SystemAlertCloseTimeout.MEDIUM);
    if (timeout) {
      // An error that times out gives the same empty result as a key press, so it is never taken
      // for "continue".
      const close = () => dialog.close(this.isError ? undefined : { action: 'close' });
      const timer = setTimeout(close, timeout);
      // Stops the timer if the dialog is closed earlier by other means.
      inject(DestroyRef).onDestroy(() => clearTimeout(timer));
    }

    if (audioAlerts) {
      const player = inject(AudioPlayerService);
      player.addAudio([PingSound.POSITIVE_PING, PingSound.NEGATIVE_PING]);
      void player.playAudio(this.isError ? PingSound.NEGATIVE_PING : PingSound.POSITIVE_PING);
    }
  }

  private makeActions(): DialogAction<PeopleSelectorDialogResult>[] {
    const { BUTTON_LABEL_CLOSE, BUTTON_LABEL_CONTINUE } = PeopleSelectorDialogMessages;
    const {
      canContinue,
      closeText = BUTTON_LABEL_CLOSE,
      continueText = BUTTON_LABEL_CONTINUE,
    } = this.data;
    const close = { label: closeText, result: { action: 'close' } } as const;
    // Without permission to continue, closing is the only choice offered.
    if (!canContinue) return [close];
    return [
      { ...close, variant: 'text', isApart: true },
      { label: continueText, result: { action: 'continue' } },
    ];
  }
}
