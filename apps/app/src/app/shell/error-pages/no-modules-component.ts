/*
 * Greets the user by name, says which Sorla they are signed in to and tells them that there is
 * nothing to do yet. The name and the Sorla are signals from the session services, so the page
 * updates by itself when they change.
 */
import { Component, inject } from '@angular/core';
import { AuthInfoService, SorlaFacade } from '#app/session';
import { SlLogoComponent } from '#app/session/logo/components';
import { NoModulesTexts } from './no-modules-texts.ts';

/** Greets those to whom no module of their Sorla is open. Nothing has gone wrong. */
@Component({
  selector: 'sl-no-modules',
  imports: [SlLogoComponent],
  template: `
    <sl-logo class="large" />
    <h2 class="header-lg">{{ texts.GREETING }}{{ person()?.displayName }}</h2>
    @if (sorla(); as sorla) {
      <p>
        {{ texts.SIGNED_IN }} <b>{{ sorla.name }}</b>.
      </p>
    }
    <p class="note">{{ texts.NOTHING_YET }}</p>
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 0.5rem;
      min-height: 100%;
      padding: 1.5rem;
      text-align: center;
      text-wrap: balance;
    }
    sl-logo {
      margin-bottom: 0.75rem;
    }
    .note {
      max-width: 26rem;
      color: var(--sl-text-muted);
    }
  `,
})
export default class NoModulesComponent {
  /**
   * Until the person is known, the template shows the greeting without a name.
   */
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly sorla = inject(SorlaFacade).sorlaInfo;
  /**
   * Templates reach only members of the class, so the constant needs a field.
   */
  protected readonly texts = NoModulesTexts;
}
