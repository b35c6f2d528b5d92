import { DOCUMENT, Service, inject } from '@angular/core';
import { FirstPage } from '#platform/load/first-page.ts';
import { FailureService } from '#ui/failure/failure-service.ts';

/**
 * Longer than the animation. A browser without animations never reports its end. In milliseconds.
 */
const LONGEST_ANIMATION = 3000;

/** Removes the splash screen of the host page. The first screen calls it when it is ready. */
@Service()
export class SplashScreenService {
  private readonly document = inject(DOCUMENT);
  private readonly firstPage = inject(FirstPage);
  private readonly failures = inject(FailureService);
  private hidden: Promise<void> | undefined;

  constructor() {
    // The phone shell shows another splash screen above this one. Its plugins are available only
    // later.
    this.document.addEventListener('deviceready', () =>
      (navigator as { splashscreen?: { hide(): void } }).splashscreen?.hide(),
    );
  }

  hide(): Promise<void> {
    return (this.hidden ??= this.leave().then(this.firstPage.markShown));
  }

  private async leave(): Promise<void> {
    const splash = this.document.getElementById('splashscreen');
    if (!splash) {
      this.failures.report(new Error('#splashscreen element not found'));
      return;
    }
    splash.classList.replace('anim-idle', 'anim-leave');
    await new Promise(resolve => {
      splash.addEventListener('animationend', resolve);
      splash.addEventListener('animationcancel', resolve);
      setTimeout(resolve, LONGEST_ANIMATION);
    });
    splash.classList.add('hidden');
    this.document.body.classList.remove('no-scrolling-splash');
  }
}
