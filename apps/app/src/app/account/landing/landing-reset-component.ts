/*
 * Checks the token from the address as soon as the page opens and shows a spinner meanwhile. A
 * good token leads straight on to the page for a new password. A refused one shows an alert, and a
 * failed request shows the failure with a retry, which runs the same loader again through
 * `reload`.
 */
import { Component, inject, resource } from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingRoute } from './landing-route.ts';

/** Opened by the link in a mail. If the link is still valid, opens the page for a new password. */
@Component({
  selector: 'sl-landing-reset',
  imports: [
    RouterLink,
    SlFailureComponent,
    SlPressComponent,
    SlSpinnerComponent,
    SystemAlertComponent,
  ],
  template: `
    @if (check.isLoading() || (check.hasValue() && check.value())) {
      <sl-spinner />
    } @else {
      <h1 class="header-lg">{{ messages.RESET_TITLE }}</h1>
      @if (check.error(); as error) {
        <sl-failure [error]="error" [failed]="messages.RESET_FAILED" (retry)="check.reload()" />
      } @else {
        <sl-system-alert type="error" role="alert" [message]="messages.RESET_INVALID" />
      }
      <a slPress class="button outlined large wide" routerLink="/landing">{{ messages.EXIT }}</a>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
    sl-spinner {
      justify-self: center;
    }
  `,
})
export default class LandingResetComponent {
  private readonly accountService = inject(AccountService);
  private readonly router = inject(Router);

  private readonly resetToken = inject(ActivatedRoute).snapshot.params['resetToken'] as string;

  protected readonly messages = AccountMessages;
  protected readonly check = resource({
    loader: async () => {
      const isGood = await this.accountService.resetPassword(this.resetToken);
      // The token travels on in the path: `abc` gives `/landing/create/abc`, a route that needs no
      // PIN in the landing service.
      const page = ['/', LandingRoute.ROOT, LandingRoute.CREATE, this.resetToken];
      // Replaces the history entry, so that going back doesn't open the link again and repeat the
      // check.
      if (isGood) await this.router.navigate(page, { replaceUrl: true });
      // With true the template keeps the spinner, so no error flashes up before the page goes;
      // false shows that the link is invalid. An exception lands in `check.error()` instead.
      return isGood;
    },
  });
}
