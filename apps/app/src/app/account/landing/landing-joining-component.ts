/*
 * Bridges the time between creating an account and having a usable session. It waits for the first
 * sign-in information, hands over to AuthService.afterSignIn, and meanwhile shows the names and
 * logo that LandingService received from the previous page. That page must therefore have called
 * greet before navigating here.
 */
import { Component, inject, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { filter, take } from 'rxjs';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingService } from './landing-service.ts';

/**
 * In milliseconds. It limits only how long people wait without an explanation, not the sign-in
 * itself.
 */
const LONGEST_WAIT = 1500;

/** Greets people while their sign-in is being completed, and then opens the next page. */
@Component({
  selector: 'sl-landing-joining',
  imports: [RouterLink, SlPressComponent, SlSpinnerComponent],
  template: `
    <img [src]="landing.sorlaLogo() || 'sorla-icon.svg'" alt="" />
    <h1 class="header-lg">{{ messages.JOINING_GREETING }}{{ landing.personName() }}</h1>
    <p>
      {{ messages.JOINING }}<br /><b>{{ landing.sorlaName() }}</b>
    </p>
    <sl-spinner />
    @if (isSlow()) {
      <p role="status">{{ messages.JOINING_SLOW }}</p>
      <a slPress class="button outlined medium" routerLink="/landing">{{ messages.SIGN_IN }}</a>
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 1rem;
      text-align: center;
    }
    img {
      height: 3.5rem;
    }
  `,
})
export default class LandingJoiningComponent {
  protected readonly messages = AccountMessages;
  protected readonly landing = inject(LandingService);
  protected readonly isSlow = signal(false);

  /**
   * The current value is emitted too, so information that arrived before this page opened isn't
   * missed, and empty values are skipped. The subscription ends with the component: whoever leaves
   * through the link before the information arrives no longer triggers afterSignIn from here.
   */
  constructor() {
    const authService = inject(AuthService);
    // Runs only once, since choosing a Sorla brings another token.
    toObservable(inject(AuthInfoService).authInfo)
      .pipe(filter(Boolean), take(1))
      .subscribe(() => void authService.afterSignIn());
    // Counts from the opening of the page, so it covers both the wait for the information and the
    // work of afterSignIn. Nothing is cancelled when it fires: the notice and the link appear, and
    // a late sign-in still goes through.
    setTimeout(() => this.isSlow.set(true), LONGEST_WAIT);
  }
}
