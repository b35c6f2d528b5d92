import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { FirstPage } from '#platform/load';
import { SlModalContainerDirective } from '#ui/modal';
import { SplashScreenService } from '#app/core/splash';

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
      .shown.then(async () => (await import('#ui/hint')).showHints())
      .catch(() => undefined); // Every control has its name without them.
  }
}
