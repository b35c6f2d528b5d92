/*
 * Lets the user approve or decline a response, and reports a decision only after it was saved.
 * Approving goes straight to `decide`, while declining first opens a dialog for the reason.
 * `decide` passes both on to `ChallengeResponsesService`, which shows failures itself, so a false
 * result needs no message here.
 */
import { Component, booleanAttribute, inject, input, output, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ChallengeApprovalState } from '#domain/challenge/challenge-values.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { catchTyping } from '#ui/focus/catch-typing.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { ChallengeDataMessages } from '../challenge-data-messages.ts';
import { ChallengeResponsesService, declineDraftKey } from '../challenge-responses-service.ts';
import { DeclineDialogComponent } from './decline-dialog-component.ts';

/** The buttons "Approve" and "Decline" for a response. The caller updates the response's state. */
@Component({
  selector: 'sl-challenge-approval-controls',
  imports: [SlBtnComponent],
  template: `
    @if (currentState() !== 'DENIED') {
      <sl-btn
        variant="outlined"
        icon="close"
        [size]="size()"
        [disabled]="isSaving()"
        (pressed)="decline()"
        >{{ messages.DECLINE }}</sl-btn
      >
    }
    @if (currentState() !== 'APPROVED') {
      <sl-btn
        icon="check"
        [variant]="isMain() ? 'filled' : 'outlined'"
        [size]="size()"
        [loading]="isSaving()"
        (pressed)="approve()"
        >{{ messages.APPROVE }}</sl-btn
      >
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0.625rem;
    }
  `,
  host: { class: 'sl-cancel-content-link sl-cancel-swipe-stack-tap' },
})
export class SlChallengeApprovalControlsComponent {
  private readonly drafts = inject(DraftStore);
  private readonly host = inject(OverlayHost);
  private readonly responses = inject(ChallengeResponsesService);

  /**
   * PENDING shows both buttons, APPROVED only "Decline", and DENIED only "Approve".
   */
  readonly currentState = input<string>(ChallengeApprovalState.PENDING);
  readonly contextHash = input('');
  readonly size = input<'small' | 'medium'>('medium');
  /** Makes "Approve" the main button of its view. */
  readonly isMain = input(false, { transform: booleanAttribute });
  /** Both emit the response's context hash after the decision was saved. */
  readonly approved = output<string>();
  readonly declined = output<string>();

  protected readonly messages = ChallengeDataMessages;
  protected readonly isSaving = signal(false);
  /**
   * Covers the time before the dialog is open, when `isSaving` is still false.
   */
  private isOpening = false;

  protected async approve(): Promise<void> {
    // Read once, since the input may change during the call. The output then names the response
    // that was decided.
    const hash = this.contextHash();
    if (await this.decide(hash, 'APPROVED')) this.approved.emit(hash);
  }

  protected async decline(): Promise<void> {
    const hash = this.contextHash();
    // A second press while the draft is being read would open a second dialog.
    if (this.isOpening) return;
    this.isOpening = true;
    // What is typed at once is added to the kept reason, so the dialog opens with that.
    const key = declineDraftKey(hash);
    // Waits for the kept draft, so the dialog isn't opened before it has been read.
    await catchTyping(key, this.drafts.read(key));
    this.isOpening = false;
    const dialog = this.host.openDialog<string>(DeclineDialogComponent, {
      data: hash,
      // On phones too: their keyboard is already open.
      autoFocus: 'textarea',
    });
    const reason = await firstValueFrom(dialog.closed);
    // Compares with undefined because an empty reason is a valid decision. Only a dialog closed
    // without a result ends here.
    if (reason === undefined) return;
    if (await this.decide(hash, 'DENIED', reason)) this.declined.emit(hash);
  }

  private async decide(hash: string, state: 'APPROVED' | 'DENIED', reason = ''): Promise<boolean> {
    // Without a hash there is nothing to decide on, and a running save must not be followed by a
    // second one. Both count as not saved, so nothing is emitted.
    if (!hash || this.isSaving()) return false;
    this.isSaving.set(true);
    try {
      // The `await` is needed: without it, `finally` would enable the buttons while the call is
      // still running.
      return await this.responses.decide(hash, state, reason);
    } finally {
      this.isSaving.set(false);
    }
  }
}
