import { DOCUMENT, Service, inject } from '@angular/core';
import { FirstPage } from '#platform/load/first-page.ts';
import { FailureService } from '#ui/failure/failure-service.ts';

/** Longer than the animation can last; a browser without animations never tells of its end. */
const LONGEST_ANIMATION = 3000;

/** Takes away the splash screen of the host page. The first screen calls it when it is ready. */
@Service()
export class SplashScreenService {
  private readonly document = inject(DOCUMENT);
  private readonly firstPage = inject(FirstPage);
  private readonly failures = inject(FailureService);
  private hidden: Promise<void> | undefined;

  constructor() {
    // The phone shell has a splash screen of its own, above this one. Its plugins come late.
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
