import { Injector, Service, inject } from '@angular/core';
import { firstValueFrom, fromEvent, merge } from 'rxjs';
import { sorlaMinimalProtoToSorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { Identity } from '#platform/identity/identity.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { retryWithBackoff } from '#platform/load/retry-with-backoff.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import type { OpenSorlaService } from '#app/session/open-sorla-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { AuthService } from './auth-service.ts';

/** How long the start-up and calls that write wait for the check, in milliseconds. */
const LONGEST_CHECK = 60_000;
/** Together these cover a minute without a connection. The delay, in milliseconds, doubles each time. */
const RETRIES = 6;
const RETRY_DELAY = 1000;

/** Checks the session that a page load has restored. */
@Service()
export class RestoredSession {
  private readonly auth = inject(AuthService);
  private readonly failures = inject(FailureService);
  private readonly identity = inject(Identity);
  private readonly injector = inject(Injector);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly tab = inject(TabSession);
  private readonly unsavedChanges = inject(UnsavedChanges);

  /**
   * The token alone contains neither the person's full name nor their ID number, so after a failure this
   * resolves, but goes on trying.
   */
  async verify(): Promise<void> {
    const attempt = this.attempt().catch((error: unknown) => {
      this.failures.report(error);
      this.tryAgain();
    });
    await Promise.race([attempt, new Promise(resolve => setTimeout(resolve, LONGEST_CHECK))]);
  }

  private tryAgain(): void {
    const { returned } = this.tab;
    retryWithBackoff(() => this.attempt(), RETRIES, RETRY_DELAY)
      // Whatever the page has loaded meanwhile has probably failed as well.
      .then(isConfirmed => isConfirmed && returned.next())
      .catch((error: unknown) => {
        this.failures.report(error);
        const change = merge(fromEvent(window, 'online'), fromEvent(window, 'focus'), returned);
        void firstValueFrom(change).then(() => this.tryAgain());
      });
  }

  /** Resolves to whether the page goes on in the Sorla that it shows. */
  private async attempt(): Promise<boolean> {
    // Stops once the person has signed out.
    const response = this.identity.lastIdToken ? await this.auth.validate() : undefined;
    const sorla = response?.sorlaInfo && sorlaMinimalProtoToSorlaMinimal(response.sorlaInfo);
    const shown = this.sorlaFacade.sorlaInfo()?.hash;
    const isOther = !!sorla && !!shown && sorla.hash !== shown;
    const wouldLoseWork = isOther && this.unsavedChanges.wouldLoseAny();
    // From now on, the backend would save what is changed on this page in the other Sorla.
    this.tab.isPageOutdated = isOther && !wouldLoseWork;
    if (wouldLoseWork) {
      this.tab.holdCalls(true);
      this.loadOpenSorla()
        .then(service => service.askToGoOnIn(sorla.name))
        .catch(this.failures.report);
      throw new Error('The page has unsaved changes in another Sorla than the open one');
    }
    if (response) await this.auth.handleAuthResponse(response);
    // Changes wait for this check, and the page may wait for a change.
    if (isOther) void this.replacePage();
    return !!shown && sorla?.hash === shown;
  }

  private async replacePage(): Promise<void> {
    try {
      await (await this.loadOpenSorla()).openPageAgain();
    } catch (error) {
      this.failures.report(error);
      await this.tab.restartOnceOnline();
    }
  }

  /** The check itself does without this code. */
  private async loadOpenSorla(): Promise<OpenSorlaService> {
    const { OpenSorlaService } = await import('#app/session/open-sorla-service.ts');
    return this.injector.get(OpenSorlaService);
  }
}
