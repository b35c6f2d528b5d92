import { Service, inject } from '@angular/core';
import { fromEvent, merge } from 'rxjs';
import { Permission } from '#domain/role/permission.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { Identity } from '#platform/identity/identity.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AuthInfoService } from './auth-info-service.ts';
import { OpenSorlaMessages } from './open-sorla-messages.ts';
import { PermissionsService } from './permissions-service.ts';
import { SorlaFacade } from './sorla-facade.ts';

/** How long publishing waits for the answer, in milliseconds. */
const LONGEST_WAIT = 5000;

/**
 * Notices when the person has opened another of their Sorlas in another tab or on another device. The backend
 * would carry out the calls of this page there.
 */
@Service()
export class OpenSorlaService {
  private readonly authInfo = inject(AuthInfoService);
  private readonly identity = inject(Identity);
  private readonly modals = inject(SystemAlertModalService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly tab = inject(TabSession);
  private readonly transport = inject(GRPC_TRANSPORT);
  private readonly unsavedChanges = inject(UnsavedChanges);
  private question: Promise<void> | undefined;

  startup(): void {
    // A change of the Sorla may have seemed to fail because its answer was lost with the connection.
    merge(fromEvent(window, 'focus'), fromEvent(window, 'online')).subscribe(
      () => void this.isShown(),
    );
  }

  /**
   * Whether the Sorla on this page is the one that is open at the backend. If not, all calls are
   * held back, and the user is asked to continue in the other one.
   */
  async isShown(): Promise<boolean> {
    await this.tab.waitForOtherTabs();
    // Another tab may know other Sorlas before this one does.
    const hasOthers =
      this.tab.isOutdated() ||
      !this.authInfo.hasAuthResponse() ||
      this.sorlaFacade.allSorlas().length > 1 ||
      this.permissions.hasPermission(Permission.SUPERADMIN);
    const shown = this.tab.shownSorla();
    if (!hasOthers || !shown) return true;
    const check = this.findOther(shown);
    this.tab.startCheck(check);
    const other = await check;
    if (!other) return true;
    await this.askToGoOnIn(other.name);
    return false;
  }

  /** Call this when all calls are held back. */
  async askToGoOnIn(sorlaName: string): Promise<void> {
    this.question ??= this.offerRestart(sorlaName).finally(() => (this.question = undefined));
    await this.question;
  }

  /** Resolves to the open Sorla, and holds back all calls, if it isn't the shown one. */
  private async findOther(shown: string) {
    // Refreshing the token may take longer than the call.
    const limit = new Promise<undefined>(resolve => setTimeout(resolve, LONGEST_WAIT));
    const open = await Promise.race([this.readOpenSorla(), limit]);
    // The user may have changed the Sorla in this tab meanwhile.
    if (!open?.hash?.value || shown !== this.tab.shownSorla()) return undefined;
    const isShown = open.hash.value === shown;
    this.tab.holdCalls(!isShown);
    return isShown ? undefined : open;
  }

  /** Resolves to undefined if there is no answer. */
  private async readOpenSorla() {
    try {
      // A call with its own token isn't held back.
      const header = { token: await this.identity.getIdToken() };
      const signal = AbortSignal.timeout(LONGEST_WAIT);
      const method = SorlaManager.method.readUserSorla;
      return (await this.transport.unary(method, signal, undefined, header, {})).message.sorla;
    } catch {
      return undefined;
    }
  }

  private async offerRestart(sorlaName: string): Promise<void> {
    const isAgreed = await this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: OpenSorlaMessages.HEADING(sorlaName),
      message: OpenSorlaMessages.MESSAGE,
      confirmActionBtn: OpenSorlaMessages.GO,
      closeBtn: OpenSorlaMessages.STAY,
    });
    if (!isAgreed || !(await this.unsavedChanges.mayLoseAll())) return;
    // Otherwise the page would start again with the Sorla that it shows now.
    await this.sorlaFacade.clearCachedSorlaSettings();
    await this.tab.restart();
  }
}
