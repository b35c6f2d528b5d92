import { DOCUMENT, DestroyRef, Service, inject } from '@angular/core';
import type { RouterStateSnapshot } from '@angular/router';
import { SystemAlertModalService } from '../alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '../alert-modal/system-alert-modal-data.ts';
import { RunningSaves } from '../failure/running-saves.ts';

const DiscardMessages = {
  QUESTION: 'Are you sure you want to discard your changes?',
  CONSEQUENCE: 'You will lose any unsaved changes',
  DISCARD: 'Discard',
  CANCEL: 'Cancel',
} as const;

export interface ProtectedForm {
  readonly isChanged: () => boolean;
  readonly question: () => string | undefined;
  /** The layer that contains the form, if there is one. */
  readonly layer: object | null;
  /**
   * Whether `isChanged` is only a guess. It is ignored if another form of the same layer knows
   * exactly.
   */
  readonly isGuess: () => boolean;
  /** Whether Escape and the close button of its layer skip the question. */
  readonly closesWithoutAsking?: boolean;
  readonly isLostBy: (next: RouterStateSnapshot) => boolean;
}

/**
 * Keeps track of open forms, and asks before their changes are lost. Forms register with
 * `protectChanges`.
 */
@Service()
export class UnsavedChanges {
  private readonly modals = inject(SystemAlertModalService);
  private readonly saves = inject(RunningSaves);
  private readonly forms = new Set<ProtectedForm>();
  private answer: Promise<boolean> | undefined;

  constructor() {
    // When a tab is closed or reloaded, browsers only allow their own question.
    const warn = (event: Event) => {
      if (this.wouldLoseAny()) event.preventDefault();
    };
    const window = inject(DOCUMENT).defaultView;
    window?.addEventListener('beforeunload', warn);
    inject(DestroyRef).onDestroy(() => window?.removeEventListener('beforeunload', warn));
  }

  /** Looks without asking. Only forms count, not what is being saved. */
  hasAny(): boolean {
    return this.changed().length > 0;
  }

  /** Whether a reload would lose changes in a form, or cut off what is being saved. */
  wouldLoseAny(): boolean {
    return this.hasAny() || this.saves.hasAny();
  }

  /** Returns a function that ends the protection. */
  add(form: ProtectedForm): () => void {
    this.forms.add(form);
    // The connection may be lost before there is something to ask.
    this.modals.preload().catch(() => undefined);
    return () => this.forms.delete(form);
  }

  /**
   * Ends the protection of the forms in one layer. Without a layer, the browser doesn't ask at all any
   * more, not even for what is being saved.
   */
  release(layer?: object): void {
    if (!layer) this.saves.forget();
    for (const form of this.forms) {
      if (!layer || form.layer === layer) this.forms.delete(form);
    }
  }

  mayLoseAll(): true | Promise<boolean> {
    return this.mayLose(() => true);
  }

  mayClose(layer: object, isBack = false): true | Promise<boolean> {
    return this.mayLose(form => form.layer === layer && (isBack || !form.closesWithoutAsking));
  }

  mayNavigate(next: RouterStateSnapshot): true | Promise<boolean> {
    return this.mayLose(form => form.isLostBy(next));
  }

  /**
   * Resolves to true if the user chooses to discard the changes. Simultaneous calls share one
   * dialog.
   */
  ask(question: string = DiscardMessages.QUESTION): Promise<boolean> {
    return (this.answer ??= this.modals
      .confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: question,
        message: DiscardMessages.CONSEQUENCE,
        closeBtn: DiscardMessages.CANCEL,
        confirmActionBtn: DiscardMessages.DISCARD,
        isDestructive: true,
      })
      .finally(() => (this.answer = undefined)));
  }

  private mayLose(isLost: (form: ProtectedForm) => boolean): true | Promise<boolean> {
    const form = this.changed().find(isLost);
    return form ? this.ask(form.question()) : true;
  }

  private changed(): ProtectedForm[] {
    const forms = [...this.forms];
    const isOverruled = (form: ProtectedForm) =>
      form.isGuess() && forms.some(other => other.layer === form.layer && !other.isGuess());
    return forms.filter(form => !isOverruled(form) && form.isChanged());
  }
}
