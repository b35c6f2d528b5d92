/*
 * Greets the signed-in person and offers two ways on: a wide button that calls `goOn`, and a text
 * button that calls `logoutOnceSaved`. The component keeps no state of its own and handles no
 * result, since both presses go from the template straight to `AuthService`. What it shows of the
 * person comes from `AuthInfoService`.
 */
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SlPersonAvatarComponent } from '#app/session/person-avatar/sl-person-avatar-component.ts';
import { LandingMessages } from './landing-messages.ts';

/** Replaces the sign-in form while somebody is signed in. */
@Component({
  selector: 'sl-welcome-back',
  imports: [
    SlBtnComponent,
    SlIconComponent,
    SlPersonAvatarComponent,
    SlPersonMinimalComponent,
    SlPressComponent,
  ],
  template: `
    <h1 class="header-xl">{{ messages.WELCOME_BACK }}</h1>
    <button
      type="button"
      slPress
      class="button outlined large wide choice"
      (pressed)="authService.goOn()"
    >
      <sl-person-avatar noDisplayName aria-hidden="true" />
      @if (person(); as person) {
        <sl-person-minimal [person]="person" />
      }
      <sl-icon iconName="forward" />
    </button>
    <sl-btn variant="text" (pressed)="authService.logoutOnceSaved()">{{ messages.LOGOUT }}</sl-btn>
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
    .button.outlined.large.wide {
      height: 4rem;
    }
    sl-icon {
      margin-left: auto;
    }
    sl-btn {
      justify-self: center;
    }
  `,
})
export class WelcomeBackComponent {
  protected readonly authService = inject(AuthService);
  /**
   * The template reads this as a signal. While it is empty, only the person's card is left out;
   * the avatar, the icon and the button itself stay, so going on does not depend on it.
   */
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly messages = LandingMessages;
}
