import { Service, inject, signal } from '@angular/core';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { OutcomeViews } from '../outcome-views.ts';
import { reportOutcome } from '../report-outcome.ts';
import type {
  Notice,
  PeopleSelectorPage,
  PeopleSelectorSubmission,
} from '../people-selector-form.ts';
import { PeopleSelectorMessages } from '../people-selector-messages.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';
import { PeopleSelectorService } from '../people-selector-service.ts';
import { OpenForm } from './open-form.ts';

type People = readonly PeopleSelectorPerson[];

/**
 * Submits people to the open form: asks for confirmation, shows the result, and submits again for
 * overrides.
 */
@Service({ autoProvided: false })
export class Submitter {
  private readonly form = inject(OpenForm);
  private readonly modals = inject(SystemAlertModalService);
  private readonly selector = inject(PeopleSelectorService);
  private readonly views = inject(OutcomeViews);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly running = signal<PeopleSelectorSubmission | undefined>(undefined);
  private idle = Promise.resolve();

  /** Defined until the user has seen the result. */
  readonly submission = this.running.asReadonly();
  /** Whether anything was submitted since the selector opened. */
  updated = false;

  /**
   * Resolves to false after a failure. The people who were not processed are then still selected.
   */
  async submit(people: People, submission: PeopleSelectorSubmission = {}): Promise<boolean> {
    if (this.running() || this.form.isReadOnly() || !people.length) return true;
    const run = this.run(people, submission);
    this.idle = run.then(() => undefined);
    return run;
  }

  whenIdle(): Promise<void> {
    return this.idle;
  }

  private async run(people: People, submission: PeopleSelectorSubmission): Promise<boolean> {
    const page = this.form.activePage();
    this.running.set(submission);
    try {
      const question = await page.confirm?.(people);
      if (question === false || (question && !(await this.ask(question)))) return true;
      await this.carryOut(page, people, submission);
      return true;
    } catch (error) {
      const failure = page.text.failed ?? PeopleSelectorMessages.SUBMIT_ERROR;
      this.failures.show(failure, error);
      return false;
    } finally {
      this.running.set(undefined);
    }
  }

  private async carryOut(
    page: PeopleSelectorPage,
    people: People,
    submission: PeopleSelectorSubmission,
  ): Promise<void> {
    const progress = page.progress && (await this.modals.open(page.progress));
    const submitted = Promise.resolve().then(() => page.submitFn?.(people, submission));
    if (!page.asksUser) void this.saves.add(submitted);
    const outcome = await submitted.finally(() => progress?.close());
    if (!outcome) return;

    this.updated = true;
    this.form.selection.deselect(outcome.done);
    this.form.filters.update(filters => ({ ...filters, keywords: '' }));
    this.form.refresh();
    this.selector.emitEvent('submitted');

    const mayOverride = !submission.override;
    const overridden = await reportOutcome(this.views, { page, people, outcome, mayOverride });
    if (overridden.length) await this.carryOut(page, overridden, { ...submission, override: true });
    this.form.selection.deselect(people.map(({ personHash }) => personHash));
  }

  private ask(question: Notice): Promise<boolean> {
    return this.modals.confirm({
      modalType: SystemAlertModalType.WARNING,
      confirmActionBtn: PeopleSelectorMessages.CONFIRM,
      closeBtn: PeopleSelectorMessages.CANCEL,
      ...question,
    });
  }
}
