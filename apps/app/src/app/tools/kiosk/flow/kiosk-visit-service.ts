import { Service, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { RootService } from '#app/core/loading/root-service.ts';
import { PeopleCollection } from '#generated/services/people_collection';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import {
  SystemAlertCloseTimeout,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
import { SECOND } from '#ui/time/inject-now.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { KioskAudioService } from '../kiosk-audio-service.ts';
import { KioskMessages as Messages } from '../kiosk-messages.ts';
import { KioskService } from '../kiosk-service.ts';
import type {
  KioskFlowConfig,
  KioskOutcome,
  KioskPerson,
  KioskSummary,
  KioskType,
} from './kiosk-flow-config.ts';
import { repeatReading } from './repeat-reading.ts';

/** How long an error is shown. Afterwards, the next student would take it for theirs. */
const ERROR_TIME = 30 * SECOND;

/** Without a `chooser` and a `summary`, the kiosk waits for an ID. */
interface Step {
  /** The ID number that led to this step. */
  readonly studentId?: string;
  /** The student who is asked something, by the summary if there is one. */
  readonly chooser?: KioskPerson;
  readonly summary?: KioskSummary | undefined;
}

/** Takes one student after another from their ID to the result. */
@Service({ autoProvided: false })
export class KioskVisitService {
  private readonly audio = inject(KioskAudioService);
  private readonly failures = inject(FailureService);
  private readonly modal = inject(SystemAlertModalService);
  private readonly people = grpcClient(PeopleCollection);
  private readonly root = inject(RootService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private alert: { close(): void } | undefined;
  private queue = Promise.resolve();
  /** Ends once the student before has had time to read their result. */
  private reading = Promise.resolve();
  /** The ID numbers that wait or are being processed. */
  private readonly pending = signal<readonly string[]>([]);

  readonly step = signal<Step>({});
  readonly isBusy = computed(() => this.pending().length > 0);
  private readonly refusals = new Subject<void>();
  /** Emits when an action was refused or has failed. What the kiosk offers may be outdated. */
  readonly refused$ = this.refusals.asObservable();

  constructor() {
    this.modal.preload().catch(this.failures.report);
    inject(KioskService)
      .scanStarted.pipe(takeUntilDestroyed())
      .subscribe(() => this.closeQuestion());
  }

  /** Replaces what the kiosk shows. By default, it waits for the next student. */
  reset(step: Step = {}): void {
    this.alert?.close();
    this.snackBar.dismiss();
    this.step.set(step);
  }

  /**
   * A scan during a call waits until the call is complete, so that none is lost. Students who see
   * nothing happen scan again, and that must not count twice.
   */
  scan(studentId: string, config: KioskFlowConfig, offers: readonly KioskType[]): void {
    const actsAtOnce = config.takesSingleOfferAtOnce && offers.length === 1;
    const isDone = actsAtOnce && this.step().studentId === studentId;
    if (isDone || this.pending().includes(studentId)) return;
    this.enqueue(studentId, config, async () => {
      const person = await this.lookUp(studentId);
      if (!person) return;
      const summary = await repeatReading(async () => config.intercept?.(person));
      if (actsAtOnce) {
        await this.show(studentId, await offers[0]!.act(person));
      } else if (this.pending().length > 1) {
        // Whoever has scanned since must not answer for this student. If both scanned again at once,
        // neither would ever be asked.
        await this.refuse(Messages.GREETING(person.displayName), Messages.SCAN_LATER);
      } else {
        this.reset({ studentId, chooser: person, summary });
      }
    });
  }

  /** Runs the action that the student pressed. Further presses do nothing until it is complete. */
  act(config: KioskFlowConfig, action: () => Promise<KioskOutcome>): void {
    const { studentId = '' } = this.step();
    if (this.isBusy()) return;
    this.enqueue(studentId, config, async () => this.show(studentId, await action()));
  }

  /** Uncovers the ID field once the student has had time to read the message. */
  async closeAlert(): Promise<void> {
    await this.reading;
    this.alert?.close();
  }

  private enqueue(studentId: string, { texts }: KioskFlowConfig, task: () => Promise<void>): void {
    this.pending.update(ids => [...ids, studentId]);
    this.queue = this.queue
      .then(() => this.root.addLoadingPromise(task()))
      .catch((error: unknown) => {
        this.failures.show(texts.FAILED, error);
        this.endWithError();
        this.refusals.next();
      })
      .finally(() => this.pending.update(ids => ids.filter(id => id !== studentId)));
  }

  private async lookUp(studentId: string): Promise<KioskPerson | undefined> {
    this.closeQuestion();
    try {
      const { person } = await repeatReading(() =>
        this.people.getPersonByStudentId({ studentId }),
      ).finally(() => this.reading);
      if (!person) await this.refuse(Messages.ID_NOT_VALID, Messages.TRY_AGAIN);
      return person;
    } catch (error) {
      this.failures.report(error);
      this.snackBar.error(Messages.LOOKUP_FAILED(failureReason(error), studentId.slice(-2)));
      this.endWithError();
      return undefined;
    }
  }

  /** Otherwise the next student could answer in the name of this one. */
  private closeQuestion(): void {
    if (this.step().chooser) this.step.set({});
  }

  /** Call this once the error is shown. */
  private endWithError(): void {
    this.announce('error');
    this.snackBar.dismissAfter(ERROR_TIME);
    // Beside the confirmation for the student before, this one could overlook the error.
    if (!this.step().chooser) this.step.set({});
  }

  private announce(result: 'success' | 'error'): void {
    this.audio.play(result);
    this.reading = new Promise(resolve => setTimeout(resolve, SECOND));
  }

  private async show(studentId: string, outcome: KioskOutcome): Promise<void> {
    if (!outcome) {
      this.endWithError();
      this.refusals.next();
    } else if ('refusals' in outcome) {
      this.refusals.next();
      await this.refuse(outcome.heading, outcome.refusals.join('\n'));
    } else {
      this.announce('success');
      this.reset({ studentId, summary: outcome });
    }
  }

  private async refuse(heading: string, message: string): Promise<void> {
    this.reset();
    this.announce('error');
    this.alert = await this.modal.open({
      modalType: SystemAlertModalType.ERROR,
      heading,
      message,
      closeTimeout: SystemAlertCloseTimeout.LONG,
    });
  }
}
