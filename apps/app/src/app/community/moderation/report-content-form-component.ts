/*
 * Lets a user choose one of two reasons and sends the report, then shows a success dialog and
 * closes itself after a short delay. The target comes from two route segments. `isSent` links the
 * steps: once it is set, the form stays locked, the question about unsaved changes is off, and
 * closing no longer returns to the origin.
 */
import { Component, DestroyRef, computed, inject, input, signal } from '@angular/core';
import { ModerationReason, moderationReasonText } from '#domain/moderation/moderation-reason.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { injectReturnToOrigin } from '#ui/outlet/inject-return-to-origin.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import {
  ContentReportService,
  NO_CONTEXT_SEGMENT,
} from '#app/community/content/content-report-service.ts';
import type { OverlayContent } from '#app/shell/overlay/overlay-content.ts';
import { ReportFormMessages } from './moderation-messages.ts';

/**
 * In milliseconds, so the form stays for one second behind the success dialog.
 */
const CLOSE_DELAY = 1000;

/**
 * A route segment can't be empty, so a constant stands in for a missing value and is turned back
 * into an empty string here.
 */
const fromSegment = (segment: string) => (segment === NO_CONTEXT_SEGMENT ? '' : segment);

/** Reports content, a comment or a gallery photo to the managers. */
@Component({
  selector: 'sl-report-content-form',
  imports: [SlBtnComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.TITLE"
      [isChanged]="optionSelected() !== 1 && !isSent()"
      [discardQuestion]="messages.UNSAVED"
    >
      <fieldset [disabled]="isBusy()">
        <legend>{{ messages.QUESTION }}</legend>
        @for (reason of reasons; track reason.choice) {
          <label>
            <input
              type="radio"
              name="reason"
              [checked]="optionSelected() === reason.choice"
              (change)="optionSelected.set(reason.choice)"
            />
            {{ reason.text }}
          </label>
        }
      </fieldset>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.dismiss()">{{ messages.CANCEL }}</sl-btn>
        <sl-btn [loading]="isBusy()" (pressed)="submit()">{{ messages.SEND }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    fieldset {
      display: grid;
      gap: 0.5rem;
      margin: 0;
      padding: 0;
      border: 0;
    }
    legend {
      margin-bottom: 1rem;
      padding: 0;
    }
    label {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      min-height: 3rem;
      padding-inline: 1rem;
      border: 1px solid var(--sl-border-control);
      border-radius: var(--sl-radius-medium);
      cursor: pointer;
    }
    label:has(:checked) {
      background: var(--sl-bg-selected);
    }
    input {
      width: 1.125rem;
      height: 1.125rem;
      margin: 0;
      accent-color: var(--sl-text-link);
    }
  `,
})
export default class ReportContentFormComponent implements OverlayContent {
  private readonly reports = inject(ContentReportService);
  private readonly successDialog = inject(SlSuccessDialogService);
  protected readonly overlay = inject(ModalOverlayRef);

  /** Both are set by the route, and one of them is empty. */
  readonly hash = input.required({ transform: fromSegment });
  readonly photoUuid = input.required({ transform: fromSegment });

  protected readonly messages = ReportFormMessages;
  /**
   * `choice` is the number handed to the service on sending; the `ModerationReason` value serves
   * only to look up the text.
   */
  protected readonly reasons = [
    { choice: 1, text: moderationReasonText(ModerationReason.INAPPROPRIATE).short },
    { choice: 2, text: moderationReasonText(ModerationReason.ABUSIVE).short },
  ] as const;
  /**
   * Choice 1 is preselected, so there is a reason to send from the start. It also counts as
   * unchanged: only after switching to choice 2 does discarding ask for confirmation.
   */
  protected readonly optionSelected = signal<1 | 2>(1);
  private readonly calls = injectCallRunner();
  protected readonly isSent = signal(false);
  /**
   * Stays true after a successful call, which prevents a second report during the delay before
   * closing.
   */
  protected readonly isBusy = computed(() => this.calls.isRunning() || this.isSent());
  /** The form may have been opened in another overlay, such as the view of a post. */
  private readonly returnToOrigin = injectReturnToOrigin();
  /**
   * Undefined until a report has been sent; clearing it in that state does nothing.
   */
  private closing: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    // Otherwise it would close another overlay that is open by then.
    inject(DestroyRef).onDestroy(() => clearTimeout(this.closing));
  }

  /** Cancelling returns to where the form was opened. */
  async onOverlayClose(): Promise<boolean> {
    // After sending, this resolves to false without calling `returnToOrigin`.
    return !this.isSent() && this.returnToOrigin();
  }

  protected async submit(): Promise<void> {
    // Stops a second press while a call is running or after the report has been sent, whatever the
    // button itself does.
    if (this.isBusy()) return;
    await this.calls.run(() => this.send(), { failed: ReportFormMessages.FAILED });
  }

  private async send(): Promise<void> {
    const target = { contextHash: this.hash(), galleryPhotoUuid: this.photoUuid() };
    // If this rejects, the lines below are skipped: `isSent` stays false, no success dialog opens,
    // no timer starts, and `submit` has the failure text for the call runner.
    await this.reports.submitNew(target, this.optionSelected());
    // Must be set before the timer closes the overlay, because `onOverlayClose` and the template's
    // `isChanged` both read it.
    this.isSent.set(true);
    this.successDialog.open({ text: ReportFormMessages.SENT });
    this.closing = setTimeout(() => this.overlay.close(ModalOverlayActionType.CLOSE), CLOSE_DELAY);
  }
}
