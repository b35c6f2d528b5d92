/*
 * Offers two ways to get in touch: the administrators, for questions about a Sorla, and a text
 * that goes to the makers of the app. Whether the Sorla counts as a district decides which of two
 * resources loads: the list of administrators for direct messages, or the profile that holds an
 * e-mail address. The computed texts derive from whichever one loaded. Draft, loading state and
 * sending state belong to SendFeedbackService, so they outlive a single opening of the dialog.
 */
import { Component, DestroyRef, computed, inject, resource, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { injectConversationStarter } from '#app/community/messaging/inject-conversation-starter.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { FeedbackMessages } from './feedback-messages.ts';
import { SendFeedbackService } from './send-feedback-service.ts';

/** Sends people with a question to their administrator, and takes feedback for the makers. */
@Component({
  selector: 'sl-send-feedback',
  imports: [FormTextInputComponent, SlBtnComponent, SlIconComponent, SlOverlayPrimaryComponent],
  templateUrl: './send-feedback-dialog.html',
  styleUrl: './send-feedback-dialog.css',
})
export default class SendFeedbackDialog {
  private readonly destroyRef = inject(DestroyRef);
  private readonly feedback = inject(SendFeedbackService);
  private readonly myHash = inject(AuthInfoService).authPersonHash;
  private readonly people = inject(PeopleFacade);
  private readonly sorla = inject(SorlaFacade);
  protected readonly starter = injectConversationStarter();
  private readonly router = inject(Router);
  private readonly sorlaService = inject(SorlaService);
  private readonly successDialog = inject(SlSuccessDialogService);

  protected readonly messages = FeedbackMessages;
  protected readonly feedbackText = this.feedback.text;
  protected readonly isLoaded = this.feedback.isLoaded;
  protected readonly selection = signal<'CHOICES' | 'SORLA'>('CHOICES');
  /** Stays true if the dialog is closed and opened again, or the same text could be sent twice. */
  protected readonly sending = this.feedback.isSending;

  /** A district's administrators get a direct message, if it uses them; a school's get an e-mail. */
  private readonly isDistrict = computed(
    () =>
      this.sorla.getSetting('FEATURE_DISTRICT_ENABLED') &&
      this.sorla.getModuleEnabled(ModuleToggleKey.DM_ENABLED),
  );
  /**
   * Loads only for a district: params turns false into undefined, which keeps a resource idle. The
   * profile resource below uses the opposite condition, so just one of the two makes a request.
   */
  private readonly admins = resource({
    params: () => this.isDistrict() || undefined,
    loader: async () => {
      const found = await this.people.fetchPeopleByRoleTypes(['MANAGER', 'OWNER']);
      // Leaves out the current user, who may be an administrator too and shouldn't be offered a
      // conversation with themselves.
      const others = found.filter(({ personHash }) => personHash !== this.myHash());
      return others.sort((a, b) => compareTexts(a.roleType, b.roleType));
    },
  });
  /**
   * Undefined while loading, after a failure, or if nobody else is an administrator. Checking
   * hasValue first matters because reading the value of a failed resource throws.
   */
  protected readonly adminsText = computed(() => {
    const admins = this.admins.hasValue() ? this.admins.value() : [];
    const names = admins.map(({ displayName }) => displayName);
    // Taking the last name off leaves the ones to be joined by commas. Ann, Bo and Cy leave [Ann,
    // Bo] and give "Your Sorla Administrators' names are Ann, Bo and Cy. Message them." Ann alone
    // leaves an empty list, which selects the singular form.
    const last = names.pop();
    if (!last) return undefined;
    const { ADMIN, ADMIN_NAME, ADMIN_NAMES, ADMIN_MESSAGE, AND } = this.messages;
    const sentence = names.length
      ? ADMIN_NAMES + names.join(', ') + AND + last
      : `${ADMIN_NAME}'${last}'`;
    return ADMIN + sentence + ADMIN_MESSAGE;
  });

  private readonly profile = resource({
    params: () => !this.isDistrict() || undefined,
    loader: () => this.sorlaService.readUserSorla(),
  });
  /** Undefined if the school has no address for questions. */
  protected readonly admin = computed(() => {
    const profile = this.profile.hasValue() ? this.profile.value() : undefined;
    // The administrator's own address wins. An empty string also falls through to the general
    // address, which ?? would not do.
    const email = profile?.adminEmail || profile?.email;
    if (!profile || !email) return undefined;
    const { ADMIN, ADMIN_NAME, ADMIN_AVAILABLE, ADMIN_MESSAGE } = this.messages;
    const name = profile.adminFullName;
    const sentence = name ? ADMIN_NAME + name : ADMIN_AVAILABLE;
    return { href: `mailto:${email}`, text: ADMIN + sentence + ADMIN_MESSAGE };
  });

  protected messageAdmins(): void {
    const admins = this.admins.value()!;
    // One administrator who takes no messages would make the backend refuse the whole conversation.
    const reachable = admins.filter(({ dmEnabled }) => dmEnabled);
    // If no administrator takes messages, the list isn't narrowed and all of them are passed on.
    // With three administrators of whom one has messages turned off, the conversation opens with
    // the other two.
    const recipients = reachable.length ? reachable : admins;
    void this.starter.open(recipients.map(({ personHash }) => personHash));
  }

  protected async submitSorla(): Promise<void> {
    // After a failure the dialog stays open with the text still in it, so the user can try again.
    if (!(await this.feedback.send())) return;
    // The user may have closed the dialog during the sending. Closing the outlet then could hit
    // another overlay that has been opened since. The confirmation below appears in either case.
    if (!this.destroyRef.destroyed) await closeOverlayOutlet(this.router);
    this.successDialog.open({ text: this.messages.SENT });
  }
}
