import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

/** For people who are signed in and have nothing to sign up for. */
@Component({
  selector: 'sl-already-member',
  imports: [RouterLink, SlBtnComponent, SlPressComponent],
  template: `
    <h1 class="header-lg">{{ messages.MEMBER_TITLE }}</h1>
    <a slPress class="button filled large wide" routerLink="/">{{ messages.MEMBER_ENTER }}</a>
    <sl-btn variant="text" wide (pressed)="logout()">{{ messages.MEMBER_LOGOUT }}</sl-btn>
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
  `,
})
export class AlreadyMemberComponent {
  private readonly authService = inject(AuthService);

  protected readonly messages = OnboardingMessages;

  protected logout(): void {
    void this.authService.signOutOnceSaved();
  }
}
