/*
 * Hosts the router outlet and the container for modals. The splash screen goes away when the
 * outlet first activates a page, and the code for the hints is only loaded after `FirstPage.shown`
 * has resolved.
 */
import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { FirstPage } from '#platform/load/first-page.ts';
import { SlModalContainerDirective } from '#ui/modal/sl-modal-container-directive.ts';
import { SplashScreenService } from '#app/core/splash/splash-screen-service.ts';

@Component({
  selector: 'sl-app',
  imports: [RouterOutlet, SlModalContainerDirective],
  template: `
    <router-outlet (activate)="splashScreen.hide()" />
    <ng-container slModalContainer />
  `,
})
export class AppComponent {
  protected readonly splashScreen = inject(SplashScreenService);

  constructor() {
    inject(FirstPage)
      .shown.then(async () => (await import('#ui/hint/show-hints.ts')).showHints())
      .catch(() => undefined); // Every control has its name without them.
  }
}
