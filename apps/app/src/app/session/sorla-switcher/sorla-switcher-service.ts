import { Service, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { Code } from '@connectrpc/connect';
import { firstValueFrom } from 'rxjs';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { PeopleManager } from '#generated/services/people_manager';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { SessionMessages } from '#app/session/session-messages.ts';
import { SorlaActions } from '#app/session/sorla-store.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { SorlaSwitcherMessages } from './sorla-switcher-messages.ts';

export interface SwitchSorlaModalData {
  readonly modalTitle?: string;
  /** True if the user must choose a Sorla. */
  readonly disableClose?: boolean;
}

/** The content of the dialog. */
export interface SwitchSorlaModalContent extends SwitchSorlaModalData {
  readonly openSorla: (sorlaHash: string) => Promise<boolean>;
}

/** Lets a person change to another of their Sorlas. */
@Service()
export class SorlaSwitcherService {
  private readonly actions$ = inject(Actions);
  private readonly host = inject(OverlayHost);
  private readonly people = grpcClient(PeopleManager);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly root = inject(RootService);
  private readonly saves = inject(RunningSaves);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly store = inject(Store);
  private readonly tab = inject(TabSession);
  private readonly unsavedChanges = inject(UnsavedChanges);
  private readonly failures = inject(FailureService);
  /** Replaced by each change, so that an earlier one notices that it is out of date. */
  private latest = {};
  private lastCall: Promise<unknown> = Promise.resolve();

  /** Called after a sign-in, before any page is shown. */
  async chooseSorla(): Promise<void> {
    const modalTitle = SorlaSwitcherMessages.CHOOSE_SORLA;
    await this.openSwitchSorlaModal({ modalTitle, disableClose: true });
  }

  /**
   * Resolves to the Sorla that the person has chosen, or to undefined if they kept the current one.
   */
  async openSwitchSorlaModal(data: SwitchSorlaModalData = {}): Promise<SorlaMinimal | undefined> {
    const { SwitchSorlaModalComponent } = await import('./switch-sorla-modal-component.ts');
    const { disableClose = false } = data;
    let change: Promise<boolean> | undefined;
    const modal = this.host.openDialog<SorlaMinimal>(SwitchSorlaModalComponent, {
      data: {
        ...data,
        openSorla: hash => (change = this.openSorla(hash)),
      } satisfies SwitchSorlaModalContent,
      disableClose,
      closeOnNavigation: !disableClose,
    });
    const chosen = await firstValueFrom(modal.closed);
    // Back may close the dialog while the change continues. The page still has to follow it.
    return chosen ?? ((await change) ? this.sorlaFacade.sorlaInfo() : undefined);
  }

  /** Resolves to true once the Sorla has loaded; to false after a failure or a later change. */
  async openSorla(
    sorlaHash: string,
    describeFailure?: (error: unknown) => string,
  ): Promise<boolean> {
    if (!(await this.unsavedChanges.mayLoseAll())) return false;
    // The page below still shows the previous Sorla, so nothing may be saved there meanwhile.
    return this.root.addLoadingPromise(this.change(sorlaHash, describeFailure));
  }

  showSorlaChangeSuccess(): void {
    this.snackBar.success(
      SorlaSwitcherMessages.SWITCHED_SORLA + this.sorlaFacade.sorlaInfo()!.name,
    );
  }

  private async change(
    sorlaHash: string,
    describeFailure?: (error: unknown) => string,
  ): Promise<boolean> {
    // The backend would save them in the next Sorla.
    if (!(await this.saves.waitForEnd())) {
      this.failures.show(SessionMessages.CHANGE_SORLA_FAILED, new Error('Saving took too long'));
      return false;
    }
    const own = (this.latest = {});
    await this.tab.announceSorlaChange();
    const shown = this.sorlaFacade.sorlaInfo()?.hash ?? '';
    try {
      await this.openAtBackend(sorlaHash);
    } catch (error) {
      if (own !== this.latest) return false;
      this.failures.show(describeFailure?.(error) ?? SessionMessages.CHANGE_SORLA_FAILED, error);
      if (isRefusal(error)) this.tab.announce('sorla', shown);
      else await this.tab.abandonSorlaChange(shown);
      return false;
    }
    if (own !== this.latest) return false;
    const outcome = firstValueFrom(
      this.actions$.pipe(ofType(SorlaActions.setCurrentSorla, AppActions.changeSorlaFailed)),
    );
    this.store.dispatch(AppActions.changeSorla({ contextHash: sorlaHash }));
    const action = await outcome;
    if ('payload' in action) return action.payload.hash === sorlaHash;
    if (own === this.latest) await this.tab.abandonSorlaChange(shown);
    return false;
  }

  /** One call after the other, because the last one that the backend carries out counts. */
  private openAtBackend(sorlaHash: string): Promise<unknown> {
    const open = () => expectOk(this.people.openSorla({ sorlaHash }));
    return (this.lastCall = this.lastCall.then(open, open));
  }
}

/**
 * Whether the backend has refused the change, so that the previous Sorla is still open. A gateway that got
 * no answer in time uses the other two codes, like a lost connection.
 */
const isRefusal = (error: unknown): boolean =>
  error instanceof GrpcError && ![Code.Unavailable, Code.DeadlineExceeded].includes(error.code);
