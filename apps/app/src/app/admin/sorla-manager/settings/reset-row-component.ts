/*
 * Shows one row with a reset button and runs the reset that belongs to `kind`. The kind selects
 * the texts from `ResetMessages`, and the same kind is handed to `SorlaResetService` after the
 * user has confirmed. The call runner shows the button as loading and gets the texts for success
 * and failure.
 */
import { Component, computed, inject, input } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCancelConfirmDialogComponent } from '#ui/dialog/sl-cancel-confirm-dialog-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { ResetMessages, SorlaManagerSettingsMessages } from './sorla-manager-settings-messages.ts';
import { type ResetKind, SorlaResetService } from './sorla-reset-service.ts';

/** Resets one kind of data after a confirmation. */
@Component({
  selector: 'sl-sm-reset-row',
  imports: [SlBtnComponent, SlTooltipComponent],
  template: `
    <div role="group" [attr.aria-label]="row().label">
      {{ row().label }}
      <sl-tooltip [label]="row().tooltip" />
      <sl-btn variant="outlined" size="small" [loading]="calls.isRunning()" (pressed)="reset()">
        {{ texts.BUTTON_RESET }}
      </sl-btn>
    </div>
  `,
  styles: `
    div {
      display: flex;
      align-items: center;
      gap: 0.375rem;
      font: var(--sl-type-body-sm);
    }
    sl-btn {
      margin-left: auto;
    }
  `,
})
export class ResetRowComponent {
  private readonly host = inject(OverlayHost);
  private readonly service = inject(SorlaResetService);
  protected readonly calls = injectCallRunner();

  readonly kind = input.required<ResetKind>();

  protected readonly texts = SorlaManagerSettingsMessages;
  /**
   * The keys of `ResetMessages` are the reset kinds, so each kind has its texts.
   */
  protected readonly row = computed(() => ResetMessages[this.kind()]);

  protected async reset(): Promise<void> {
    // The tooltip of the row is used a second time, as the details in the dialog, so its wording
    // must make sense in both places.
    const { question: text, tooltip: details, failed } = this.row();
    const data = { title: this.texts.RESET_TITLE, text, details };
    const dialog = this.host.openDialog<boolean>(SlCancelConfirmDialogComponent, { data });
    // A dialog that is dismissed without a choice closes with undefined. The comparison with true
    // makes this count as a refusal, just like false.
    if ((await firstValueFrom(dialog.closed)) !== true) return;
    // There is no "Try again", because every reset needs its confirmation.
    const options = { failed, succeeded: this.texts.RESET_SUCCESS, retry: false };
    // The reset is passed as a function, so it starts inside the runner. The loading state covers
    // the deletion, not the time in which the dialog is open.
    await this.calls.run(() => this.service.reset(this.kind()), options);
  }
}
