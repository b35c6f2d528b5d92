import { Component, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { injectPinCheck } from './inject-pin-check.ts';
import { InvitedNoticeComponent } from './invited-notice-component.ts';
import { LandingMessages } from './landing-messages.ts';

/**
 * The form of a sign-in page, around the fields that the page provides. It shows failures and keeps
 * what was typed.
 */
@Component({
  selector: 'sl-landing-form',
  imports: [
    InvitedNoticeComponent,
    RouterLink,
    SlBtnComponent,
    SlIconComponent,
    SlPressComponent,
    SystemAlertComponent,
  ],
  templateUrl: './landing-form-component.html',
  styleUrl: './landing-form-component.css',
})
export class LandingFormComponent {
  private readonly failures = inject(FailureService);
  private readonly needsPin = injectPinCheck();

  readonly heading = input('');
  readonly hint = input('');
  /** Shows a link to the sign-in page. */
  readonly canGoBack = input(false, { transform: booleanAttribute });
  /**
   * Runs when the form is sent. Resolves to the message of a refusal, or to undefined after a
   * success.
   */
  readonly action = input.required<() => Promise<string | undefined>>();
  /** The person's address. If the action refuses somebody who has yet to join, they are led to their PIN. */
  readonly email = input('');
  /** The message for a failure without a known reason. */
  readonly failure = input<string>(LandingMessages.NETWORK_ERROR);
  readonly button = input<string>(LandingMessages.SIGN_IN_BTN);
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Names the button for analytics and tests. */
  readonly id = input<string>();

  protected readonly messages = LandingMessages;
  readonly loading = signal(false);
  protected readonly error = signal<string | undefined>(undefined);
  /** The address of somebody who was refused because they have yet to join. */
  private readonly invited = signal('');
  /** False as soon as the user types another address. */
  protected readonly isInvited = computed(
    () => !!this.invited() && this.invited() === this.email(),
  );

  /** Also called by pages that have all they need without the user pressing the button. */
  async submit(): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    this.error.set(undefined);
    this.invited.set('');
    const email = this.email();
    try {
      const refusal = await this.action()();
      if (refusal && (await this.needsPin(email))) this.invited.set(email);
      else this.error.set(refusal);
    } catch (error) {
      this.failures.report(error);
      this.error.set(failureReason(error) ?? this.failure());
    } finally {
      this.loading.set(false);
    }
  }
}
