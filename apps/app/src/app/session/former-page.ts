import { Service, inject } from '@angular/core';
import { type NavigationBehaviorOptions, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TabSession } from '#app/core/tabs/tab-session.ts';

/** The page of the Sorla that was open until just now. What is changed there would be saved in the next one. */
@Service()
export class FormerPage {
  private readonly router = inject(Router);
  private readonly tab = inject(TabSession);

  /**
   * Opens another page in its place, and saves nothing until then. If it remains, because the other one can't
   * be loaded or the user doesn't leave a form, the application restarts.
   */
  async replace(url: string, options?: NavigationBehaviorOptions): Promise<void> {
    const { router, tab } = this;
    tab.isPageOutdated = true;
    const former = router.lastSuccessfulNavigation();
    await router.navigateByUrl(url, options);
    // The user may have chosen another page meanwhile.
    await this.waitForNavigation();
    tab.isPageOutdated = router.lastSuccessfulNavigation() === former;
    if (tab.isPageOutdated) void tab.restartOnceOnline();
  }

  async waitForNavigation(): Promise<void> {
    while (this.router.currentNavigation()) await firstValueFrom(this.router.events);
  }
}
