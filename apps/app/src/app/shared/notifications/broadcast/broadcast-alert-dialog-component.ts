import { Component, DestroyRef, computed, inject } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { BROADCAST_LIMITS } from '#domain/notification/broadcast-limits.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { noLongerThan } from '#ui/form/no-longer-than.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { BroadcastMessages } from './broadcast-messages.ts';
import { type BroadcastAlert, BroadcastService } from './broadcast-service.ts';

interface BroadcastDraft extends BroadcastAlert {
  /** The text that is being sent. Nobody knows whether it was sent if it is still here after a reload. */
  readonly begunText: string;
}

const textOf = ({ pushNoteTitle, pushNoteBody }: BroadcastAlert) =>
  `${pushNoteTitle}\n${pushNoteBody}`;

/**
 * The form for an alert to the whole school. Its counters show how much fits into a phone's
 * notification.
 */
@Component({
  selector: 'sl-broadcast-alert-dialog',
  imports: [
    FormField,
    FormTextInputComponent,
    FormToggleComponent,
    SlBtnComponent,
    SlOverlayPrimaryComponent,
  ],
  providers: [BroadcastService],
  template: `
    <sl-overlay-primary size="medium" [overlayTitle]="messages.TITLE">
      @if (draft.isLoaded()) {
        <div class="fields">
          <p>
            {{ messages.INTRODUCTION }}<strong>{{ sorlaName() }}</strong
            >.
          </p>
          <sl-form-text-input
            [label]="messages.HEADLINE"
            [suffix]="draft.value().pushNoteTitle.length + ' / 65'"
            [formField]="form.pushNoteTitle"
          />
          <sl-form-text-input
            inputType="textarea"
            [label]="messages.DETAILS"
            [suffix]="draft.value().pushNoteBody.length + ' / 240'"
            [formField]="form.pushNoteBody"
          />
          <sl-form-toggle [label]="messages.AS_EMAIL" [formField]="form.shouldSendAsEmail" />
        </div>
      }
      <ng-template #overlayFooter>
        <div class="send">
          @if (mayBeSent()) {
            <p role="status">{{ messages.MAY_BE_SENT }}</p>
          }
          <sl-btn [disabled]="!canSend()" [loading]="broadcast.isSending()" (pressed)="submit()">
            {{ messages.SEND }}
          </sl-btn>
        </div>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    .fields {
      display: grid;
      gap: 1.25rem;
    }
    .send {
      display: grid;
      justify-items: end;
      gap: 0.5rem;
    }
  `,
})
export default class BroadcastAlertDialogComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade).sorlaInfo;
  protected readonly broadcast = inject(BroadcastService);
  protected readonly messages = BroadcastMessages;

  protected readonly draft = injectDraft<BroadcastDraft>({
    key: () => `broadcast-${this.sorla()?.hash}`,
    empty: () => ({ pushNoteTitle: '', pushNoteBody: '', shouldSendAsEmail: false, begunText: '' }),
  });
  protected readonly form = form(this.draft.value, alert => {
    noLongerThan(alert.pushNoteTitle, BROADCAST_LIMITS.title);
    noLongerThan(alert.pushNoteBody, BROADCAST_LIMITS.body);
  });
  protected readonly sorlaName = computed(
    () => [this.sorla()?.name].find(Boolean) ?? BroadcastMessages.UNNAMED_SORLA,
  );
  protected readonly canSend = computed(() => {
    const { pushNoteTitle, pushNoteBody } = this.draft.value();
    return this.form().valid() && !!(pushNoteTitle + pushNoteBody).trim();
  });

  /** Another text is another alert. */
  protected readonly mayBeSent = computed(() => {
    const alert = this.draft.value();
    return !!alert.begunText && alert.begunText === textOf(alert) && !this.broadcast.isSending();
  });

  protected async submit(): Promise<void> {
    if (this.broadcast.isSending()) return;
    const alert = this.draft.value();
    const begunText = textOf(alert);
    // Stored before the answer, because the page may be reloaded until then.
    this.draft.value.set({ ...alert, begunText });
    void this.draft.flush();
    const isSent = await this.broadcast.send(alert);
    const latest = this.draft.value();
    if (isSent === undefined || latest.begunText !== begunText) return;
    // The next alert may have been written in the meantime, also in a dialog that was opened anew.
    if (!isSent || textOf(latest) !== begunText) {
      this.draft.value.set({ ...latest, begunText: '' });
      return;
    }
    void this.draft.clear();
    if (!this.destroyRef.destroyed) await closeOverlayOutlet(this.router);
  }
}
