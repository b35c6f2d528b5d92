import { Service, inject } from '@angular/core';
import { type ActivatedRouteSnapshot, Router } from '@angular/router';
import { Code, ConnectError } from '@connectrpc/connect';
import { firstValueFrom, fromEvent, merge } from 'rxjs';
import { SorlaManager } from '#generated/services/sorla_manager';
import { isFresh } from '#domain/date/is-fresh.ts';
import type { SorlaRecord } from '#generated/sorla_manager';
import { Identity } from '#platform/identity/identity.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { OutgoingCalls } from '#app/core/tabs/outgoing-calls.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { FormerPage } from './former-page.ts';
import { NavigationAccessChecker } from './navigation-access-checker.ts';
import { OpenSorlaMessages } from './open-sorla-messages.ts';
import { SorlaFacade } from './sorla-facade.ts';

/** How long the backend may take to answer, in milliseconds. Without an answer, nothing is published. */
const LONGEST_WAIT = 60_000;
/**
 * How long changes wait for the answer, in milliseconds. People with a single Sorla wait only when they publish,
 * in case they have just got another one. Then the call goes out.
 */
const LONGEST_DELAY = 5000;
/** For how long calls don't ask again, in milliseconds. */
const VALIDITY = 5000;
/** The same for changes of people with several Sorlas. Nobody comes here from another device so fast. */
const SHORT_VALIDITY = 1000;

const after = (delay: number) => new Promise<void>(resolve => setTimeout(resolve, delay));

/**
 * Notices when the person has opened another of their Sorlas in another tab or on another device. The backend
 * would carry out the calls of this page there.
 */
@Service()
export class OpenSorlaService {
  private readonly access = inject(NavigationAccessChecker);
  private readonly calls = inject(OutgoingCalls);
  private readonly formerPage = inject(FormerPage);
  private readonly identity = inject(Identity);
  private readonly layers = inject(OverlayHost);
  private readonly modals = inject(SystemAlertModalService);
  private readonly router = inject(Router);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly tab = inject(TabSession);
  private readonly transport = inject(GRPC_TRANSPORT);
  private readonly unsavedChanges = inject(UnsavedChanges);
  private question: Promise<void> | undefined;
  /** What the backend was asked last, and when. */
  private latest: { readonly start: number; readonly other: Promise<unknown> } | undefined;
  /** Whether the latest question has ended in time. A lost connection ends it at once. */
  private isPrompt = true;
  /** Whether it has ever named another Sorla. Somebody with a single one may get more at any time. */
  private hasNamedOther = false;

  startup(): void {
    this.calls.confirmSorla = () =>
      this.confirmSorla(this.mayHaveOthers() ? SHORT_VALIDITY : VALIDITY);
    void this.tab.sessionCheck.end.then(() => this.watchAnswers());
    // A change of the Sorla may have seemed to fail because its answer was lost with the connection.
    merge(fromEvent(window, 'focus'), fromEvent(window, 'online')).subscribe(
      () => void this.isShown().catch(() => undefined),
    );
  }

  /**
   * Whether the Sorla on this page is the one that is open at the backend. If not, all calls are
   * held back, and the user is asked to continue in the other one. Rejects without an answer if the person
   * may have opened another Sorla.
   */
  async isShown(): Promise<boolean> {
    const other = this.findOther().then(sorla => {
      if (sorla) void this.askToGoOnIn(sorla.name);
      return sorla;
    });
    if (this.mayHaveOthers()) return !(await other);
    return !(await Promise.race([other, after(LONGEST_DELAY)]).catch(() => undefined));
  }

  /** Call this when all calls are held back. */
  async askToGoOnIn(sorlaName: string): Promise<void> {
    this.question ??= this.offerRestart(sorlaName).finally(() => (this.question = undefined));
    await this.question;
  }

  /**
   * Call this when the session check has changed the Sorla below a page, whose lists and editors are still those
   * of the former one. Leads to the start page if the person may not open this one in the next.
   */
  async openPageAgain(): Promise<void> {
    const { router } = this;
    // A page that is just opening may already have loaded something.
    await this.formerPage.waitForNavigation();
    const isAccessible = ({ routeConfig, children }: ActivatedRouteSnapshot): boolean =>
      this.access.canAccess(routeConfig?.data) && children.every(isAccessible);
    const url = isAccessible(router.routerState.snapshot.root) ? router.url : '/';
    this.layers.closeAll();
    await this.formerPage.replace(url, { replaceUrl: true });
  }

  /** A page must not show the people, passes and posts of another Sorla as if they were in its own. */
  private async watchAnswers(): Promise<void> {
    this.calls.confirmAnswer = async () => {
      if (!this.mayHaveOthers()) return;
      const confirmed = this.confirmSorla(VALIDITY);
      // Otherwise each list of a page would wait in turn.
      if (this.isPrompt) await confirmed;
    };
    // The Sorla may have changed between the session check and the calls with which the page has started.
    await after(VALIDITY);
    if (this.mayHaveOthers()) await this.isShown().catch(() => undefined);
  }

  /**
   * Every call that writes waits for this. Without an answer in time, it goes out, and a late answer holds
   * back the next ones.
   */
  private async confirmSorla(validity: number): Promise<void> {
    if (!this.latest || !isFresh(this.latest.start, validity)) {
      // If the user has chosen to stay, the refused call says enough.
      const isKnown = this.calls.areHeldBack();
      void (isKnown ? this.findOther() : this.isShown()).catch(() => undefined);
    }
    if (!this.mayHaveOthers()) return;
    const isLate = after(LONGEST_DELAY).then(() => true);
    const end = this.latest?.other.catch(() => undefined).then(() => false);
    this.isPrompt = !(await Promise.race([end, isLate]));
  }

  /** Another tab or device may know other Sorlas before this tab does. */
  private mayHaveOthers(): boolean {
    return this.hasNamedOther || this.calls.areHeldBack() || this.sorlaFacade.mayHaveOthers();
  }

  /** Resolves to the open Sorla, and holds back all calls, if it isn't the shown one. */
  private findOther(): Promise<SorlaRecord | undefined> {
    const other = this.compare();
    this.latest = { start: Date.now(), other };
    return other;
  }

  private async compare(): Promise<SorlaRecord | undefined> {
    await this.tab.waitForOtherTabs();
    const shown = this.tab.shownSorla();
    if (!shown) return undefined;
    const isCurrent = this.tab.beginQuestion();
    const open = await this.readOpenSorla();
    const hash = open?.hash?.value;
    if (!hash) throw new Error('The answer contains no Sorla');
    if (!isCurrent(hash)) return this.findOther();
    const isOther = hash !== shown;
    this.hasNamedOther ||= isOther;
    this.tab.holdCalls(isOther);
    return isOther ? open : undefined;
  }

  private async readOpenSorla(): Promise<SorlaRecord | undefined> {
    const read = async (forceRefresh = false) => {
      // A call with its own token isn't held back.
      const header = { token: await this.identity.getIdToken(forceRefresh) };
      const signal = AbortSignal.timeout(LONGEST_WAIT);
      const method = SorlaManager.method.readUserSorla;
      return (await this.transport.unary(method, signal, undefined, header, {})).message.sorla;
    };
    // The device's clock may be slow, so that an expired token seems valid.
    const isExpired = (error: unknown) => ConnectError.from(error).code === Code.Unauthenticated;
    const answer = read().catch((error: unknown) => {
      if (isExpired(error)) return read(true);
      throw error;
    });
    // Refreshing the token may take longer than the call.
    const limit = new Promise<never>((_, reject) => {
      setTimeout(() => reject(new ConnectError('', Code.Unavailable)), LONGEST_WAIT);
    });
    return Promise.race([answer, limit]).catch((error: unknown) => {
      throw new GrpcError(error);
    });
  }

  private async offerRestart(sorlaName: string): Promise<void> {
    const question = this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: OpenSorlaMessages.HEADING(sorlaName),
      message: OpenSorlaMessages.MESSAGE,
      confirmActionBtn: OpenSorlaMessages.GO,
      closeBtn: OpenSorlaMessages.STAY,
      isUnasked: true,
      closeWhen: firstValueFrom(this.tab.returned),
    });
    // Many pages make no calls by themselves, and so would not notice the return.
    const watch = setInterval(() => void this.findOther().catch(() => undefined), VALIDITY);
    const isAgreed = await question.finally(() => clearInterval(watch));
    if (!isAgreed || !(await this.unsavedChanges.mayLoseAll())) return;
    // Otherwise the page would start again with the Sorla that it shows now.
    await this.sorlaFacade.clearCachedSorlaSettings();
    await this.tab.restart();
  }
}
