import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingService } from './landing-service.ts';

/** Leads people whom their school has added, and who have not joined yet, to the page for their PIN. */
@Component({
  selector: 'sl-invited-notice',
  imports: [SystemAlertComponent],
  template: `
    <sl-system-alert
      type="warning"
      role="alert"
      [message]="messages.INVITED"
      [buttonText]="messages.INVITED_BTN"
      (dismissSnackbar)="usePin()"
    />
  `,
})
export class InvitedNoticeComponent {
  private readonly landing = inject(LandingService);
  private readonly router = inject(Router);

  readonly email = input.required<string>();

  protected readonly messages = AccountMessages;

  protected usePin(): void {
    this.landing.email.set(this.email());
    void this.router.navigateByUrl('/landing/pin');
  }
}
