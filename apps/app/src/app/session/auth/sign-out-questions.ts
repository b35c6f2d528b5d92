import { Service, inject } from '@angular/core';
import { firstValueFrom, fromEvent } from 'rxjs';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { SORLA_LOCK } from '#app/core/tabs/sorla-lock.ts';
import { waitForLock } from '#app/core/tabs/wait-for-lock.ts';
import { SignOutMessages } from './sign-out-messages.ts';

/** Tabs with unsaved changes share this lock while the user works in another one. */
const UNSAVED_LOCK = 'unsavedChanges';
/** How long a sign-out waits for changes that are still being saved, in milliseconds. */
const LONGEST_SAVE = 10_000;
/** A tab whose last change was just saved may need a moment to say so. In milliseconds. */
const LONGEST_RELEASE = 500;

/** Asks before a sign-out, which also restarts the other tabs. */
@Service()
export class SignOutQuestions {
  private readonly changes = inject(UnsavedChanges);
  private readonly modal = inject(SystemAlertModalService);
  private readonly root = inject(RootService);
  private readonly saves = inject(RunningSaves);

  startup(): void {
    // Nobody can sign out in another tab without leaving this one.
    fromEvent(window, 'blur').subscribe(() => void this.showToOtherTabs().catch(() => undefined));
  }

  confirm(): Promise<boolean> {
    return this.modal.confirm({
      heading: SignOutMessages.LOGOUT,
      confirmActionBtn: SignOutMessages.LOGOUT_BTN,
      closeBtn: SignOutMessages.CANCEL,
    });
  }

  /** Waits for what any tab is saving. Then asks only if something would still be lost. */
  async mayLoseWork(): Promise<boolean> {
    await this.root.addLoadingPromise(
      // Tabs share this lock while they are saving something.
      Promise.all([waitForLock(SORLA_LOCK, LONGEST_SAVE), this.saves.waitForEnd(LONGEST_SAVE)]),
    );
    if (this.changes.wouldLoseAny() && !(await this.changes.ask())) return false;
    // Not the lock above: a page also writes things that nobody would miss.
    const isLostElsewhere = !(await waitForLock(UNSAVED_LOCK, LONGEST_RELEASE));
    return !isLostElsewhere || this.changes.ask(SignOutMessages.DISCARD_IN_OTHER_TAB);
  }

  private async showToOtherTabs(): Promise<void> {
    const isBack = firstValueFrom(fromEvent(window, 'focus'));
    if (!this.changes.wouldLoseAny()) return;
    await navigator.locks.request(UNSAVED_LOCK, { mode: 'shared' }, async () => {
      // A form that is just being saved has no changes afterwards.
      await Promise.race([this.saves.waitForEnd(), isBack]);
      if (this.changes.wouldLoseAny()) await isBack;
    });
  }
}
