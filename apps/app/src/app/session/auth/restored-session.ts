import { Injector, Service, inject } from '@angular/core';
import { firstValueFrom, fromEvent, merge } from 'rxjs';
import { type SorlaMinimal, sorlaMinimalProtoToSorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { Identity } from '#platform/identity/identity.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { retryWithBackoff } from '#app/core/call/retry-with-backoff.ts';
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
    retryWithBackoff(() => this.attempt(), RETRIES, RETRY_DELAY).catch((error: unknown) => {
      this.failures.report(error);
      // The backend may have returned to the Sorla on this page.
      const change = merge(fromEvent(window, 'online'), fromEvent(window, 'focus'));
      void firstValueFrom(change).then(() => this.tryAgain());
    });
  }

  private async attempt(): Promise<void> {
    // Stops once the person has signed out.
    const response = this.identity.lastIdToken ? await this.auth.validate() : undefined;
    if (!response) return;
    const sorla = response.sorlaInfo && sorlaMinimalProtoToSorlaMinimal(response.sorlaInfo);
    if (sorla && this.wouldReplaceWork(sorla)) {
      this.tab.holdCalls(true);
      this.withOpenSorla(service => service.askToGoOnIn(sorla.name));
      throw new Error('The page has unsaved changes in another Sorla than the open one');
    }
    const before = this.sorlaFacade.sorlaInfo()?.hash;
    await this.auth.handleAuthResponse(response);
    const after = this.sorlaFacade.sorlaInfo()?.hash;
    // Changes wait for this check, and the page may wait for a change.
    if (before && after && before !== after) this.withOpenSorla(service => service.openPageAgain());
  }

  /** Whether something on the page would be saved in another Sorla than the user sees. */
  private wouldReplaceWork({ hash }: SorlaMinimal): boolean {
    const shown = this.sorlaFacade.sorlaInfo()?.hash;
    return !!shown && shown !== hash && this.unsavedChanges.wouldLoseAny();
  }

  /** The check itself does without this code, and doesn't wait for the call. */
  private withOpenSorla(call: (service: OpenSorlaService) => Promise<void>): void {
    import('#app/session/open-sorla-service.ts')
      .then(({ OpenSorlaService }) => call(this.injector.get(OpenSorlaService)))
      .catch(this.failures.report);
  }
}
