import { NavigationEnd, type Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { isPrivatePage } from './private-page.ts';

/** Resolves when a page is shown on which the scripts of vendors may load. */
export const otherPageShown = (router: Router): Promise<void> =>
  new Promise(resolve => {
    if (router.navigated && !isPrivatePage(router.url)) resolve();
    router.events
      .pipe(
        filter(event => event instanceof NavigationEnd && !isPrivatePage(event.urlAfterRedirects)),
        take(1),
      )
      .subscribe(() => resolve());
  });
