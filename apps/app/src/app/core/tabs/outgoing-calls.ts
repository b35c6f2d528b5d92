import { Service, inject } from '@angular/core';
import { decideCall } from './decide-call.ts';
import type { Session } from './session.ts';
import { TabSession } from './tab-session.ts';

/**
 * How long people with a single Sorla wait for the session check, in milliseconds. They may just have got another
 * Sorla.
 */
const SHORT_CHECK = 1000;

interface OutgoingCall {
  /** Ask this just before the call is sent, because the Sorla may have changed since. */
  readonly mayGoOut: () => boolean;
  /** Resolves to whether the answer to a call that reads is from the Sorla on this page. */
  readonly mayShowAnswer: () => Promise<boolean>;
  /** Lets other tabs change the Sorla again. */
  readonly end: () => void;
}

/** Lets the calls of this tab go out only for the person and in the Sorla that the page shows. */
@Service()
export class OutgoingCalls {
  private readonly tab = inject(TabSession);

  /**
   * Asks the backend which Sorla is open, and holds back the calls if it is another one. `OpenSorlaService`
   * sets this, and limits the wait.
   */
  confirmSorla: () => Promise<void> = () => Promise.resolve();
  /**
   * The same for calls that read. They don't wait for it, only their answers do. Not set before the session check
   * has ended, which opens the page again if it was loaded in another Sorla.
   */
  confirmAnswer: () => Promise<void> = () => Promise.resolve();

  /** Whether this page must not make calls any more, or has to wait. */
  areHeldBack(): boolean {
    return this.decide(false, this.tab.shown) !== 'send';
  }

  /** Resolves once it is decided whether the call may go out. Always call `end` afterwards. */
  async begin(isWriting: boolean): Promise<OutgoingCall> {
    const { tab } = this;
    // In this tab, the Sorla may change while a call that writes is waiting.
    const page = isWriting ? { ...tab.shown } : tab.shown;
    let isConfirmed = false;
    let release: (() => void) | undefined;
    const decide = () => this.decide(isWriting, page, isConfirmed, !!release);
    while (decide() === 'wait') {
      await tab.waitForOtherTabs();
      if (!isWriting || decide() !== 'wait') continue;
      if (isConfirmed) {
        release = await tab.keepSorla();
      } else {
        await this.waitForSessionCheck();
        await this.confirmSorla();
        isConfirmed = true;
      }
    }
    const confirmed = isWriting ? undefined : this.confirmAnswer();
    const mayShowAnswer = async () => {
      await confirmed;
      return !tab.state().isHeld;
    };
    return { mayGoOut: () => decide() === 'send', mayShowAnswer, end: () => release?.() };
  }

  private async waitForSessionCheck(): Promise<void> {
    const { end, mayTakeLong } = this.tab.sessionCheck;
    const limit = new Promise(resolve => setTimeout(resolve, SHORT_CHECK));
    await (mayTakeLong ? end : Promise.race([end, limit]));
  }

  private decide(isWriting: boolean, page: Session, isConfirmed = !isWriting, isLocked = false) {
    const { stored, isChanging, isHeld } = this.tab.state();
    const answer = isHeld ? 'another is open' : 'no objection';
    return decideCall({
      isWriting,
      page,
      stored,
      lock: isChanging ? 'alone' : isLocked ? 'shared' : 'none',
      backend: isConfirmed ? answer : 'not asked',
    });
  }
}
