import { Component, computed, inject, resource, signal } from '@angular/core';
import { Router } from '@angular/router';
import { SlBtnComponent } from '#ui/button';
import { FormTextInputComponent } from '#ui/form';
import { SlIconComponent } from '#ui/icon';
import { closeOverlayOutlet } from '#ui/outlet';
import { SlOverlayPrimaryComponent } from '#ui/overlay';
import { SlSuccessDialogService } from '#ui/success';
import { SorlaService } from '#app/shared/sorla';
import { FeedbackMessages } from './feedback-messages.ts';
import { SendFeedbackService } from './send-feedback-service.ts';

/** Leads people with a question to their administrator, and takes feedback for the makers. */
@Component({
  selector: 'sl-send-feedback',
  imports: [FormTextInputComponent, SlBtnComponent, SlIconComponent, SlOverlayPrimaryComponent],
  templateUrl: './send-feedback-dialog.html',
  styleUrl: './send-feedback-dialog.css',
})
export default class SendFeedbackDialog {
  private readonly feedback = inject(SendFeedbackService);
  private readonly router = inject(Router);
  private readonly sorlaService = inject(SorlaService);
  private readonly successDialog = inject(SlSuccessDialogService);

  protected readonly messages = FeedbackMessages;
  protected readonly feedbackText = this.feedback.draft;
  protected readonly selection = signal<'CHOICES' | 'SORLA'>('CHOICES');
  protected readonly sending = signal(false);

  private readonly profile = resource({ loader: () => this.sorlaService.readUserSorla() });
  /** Absent where the school tells no address. */
  protected readonly admin = computed(() => {
    const profile = this.profile.hasValue() ? this.profile.value() : undefined;
    const email = profile?.adminEmail || profile?.email;
    if (!profile || !email) return undefined;
    const { ADMIN, ADMIN_NAME, ADMIN_AVAILABLE, ADMIN_MESSAGE } = this.messages;
    const name = profile.adminFullName;
    const sentence = name ? ADMIN_NAME + name : ADMIN_AVAILABLE;
    return { href: `mailto:${email}`, text: ADMIN + sentence + ADMIN_MESSAGE };
  });

  protected async submitSorla(): Promise<void> {
    this.sending.set(true);
    const isSent = await this.feedback.send();
    this.sending.set(false);
    if (!isSent) return;
    await closeOverlayOutlet(this.router, { queryParamsHandling: 'preserve' });
    this.successDialog.open({ text: this.messages.SENT });
  }
}
