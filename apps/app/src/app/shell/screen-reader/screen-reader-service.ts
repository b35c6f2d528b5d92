import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Announcer } from '#ui/announce/announcer.ts';
import { PlaceKeeper } from '#ui/focus/place-keeper.ts';

/** Lets people who hear the application notice a new page, and keep their place in it. */
@Service()
export class ScreenReaderService {
  private readonly announcer = inject(Announcer);
  private readonly places = inject(PlaceKeeper);
  private readonly router = inject(Router);

  startup(): void {
    this.places.startup();
    // Screen readers say the title only when the browser loads a page, so each later one is announced. The
    // user may have signed in on another page.
    const isFirstPage = !this.router.lastSuccessfulNavigation()?.previousNavigation;
    let known = isFirstPage ? document.title : '';
    const announceTitle = () => {
      if (document.title === known) return;
      known = document.title;
      this.announcer.say(known, 'page');
    };
    announceTitle();
    new MutationObserver(announceTitle).observe(document.querySelector('title')!, {
      childList: true,
    });
  }
}
