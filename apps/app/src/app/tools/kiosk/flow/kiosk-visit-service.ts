import { Service, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { RootService } from '#app/core/loading/root-service.ts';
import { PeopleCollection } from '#generated/services/people_collection';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '#ui/alert/system-alert-snack-bar-service.ts';
import {
  SystemAlertCloseTimeout,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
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

/** If both are undefined, the kiosk waits for an ID. */
interface Step {
  readonly chooser?: KioskPerson;
  readonly summary?: KioskSummary;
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
  private lookupFailure: SystemAlertSnackbarRef | undefined;
  private queue = Promise.resolve();

  readonly step = signal<Step>({});
  readonly isBusy = signal(false);
  private readonly refusals = new Subject<void>();
  /** Emits when an action was refused or has failed. What the kiosk offers may be outdated. */
  readonly refused$ = this.refusals.asObservable();

  constructor() {
    this.modal.preload().catch(this.failures.report);
    inject(KioskService)
      .scanStarted.pipe(takeUntilDestroyed())
      .subscribe(() => this.reset());
  }

  /** Clears the screen for the next student. */
  reset(): void {
    this.alert?.close();
    this.snackBar.dismiss();
    this.step.set({});
  }

  /** A scan during a call waits until the call is complete, so that none is lost. */
  scan(studentId: string, config: KioskFlowConfig, offers: readonly KioskType[]): void {
    this.enqueue(config, async () => {
      const person = await this.lookUp(studentId);
      if (!person) return;
      const summary = await config.intercept?.(person);
      if (summary) {
        this.step.set({ summary });
      } else if (config.takesSingleOfferAtOnce && offers.length === 1) {
        await this.show(await offers[0]!.act(person));
      } else {
        this.step.set({ chooser: person });
      }
    });
  }

  /** Runs the action that the student pressed. Further presses do nothing until it is complete. */
  act(config: KioskFlowConfig, action: () => Promise<KioskOutcome>): void {
    if (!this.isBusy()) this.enqueue(config, async () => this.show(await action()));
  }

  private enqueue({ texts }: KioskFlowConfig, task: () => Promise<void>): void {
    this.isBusy.set(true);
    const queued = this.queue
      .then(() => this.root.addLoadingPromise(task()))
      .catch((error: unknown) => {
        this.audio.play('error');
        this.failures.show(texts.FAILED, error);
        this.refusals.next();
      })
      .finally(() => this.isBusy.set(this.queue !== queued));
    this.queue = queued;
  }

  private async lookUp(studentId: string): Promise<KioskPerson | undefined> {
    this.step.set({});
    try {
      const { person } = await this.people.getPersonByStudentId({ studentId });
      this.lookupFailure?.dismiss();
      if (!person) await this.refuse(Messages.ID_NOT_VALID, Messages.TRY_AGAIN);
      return person;
    } catch (error) {
      this.audio.play('error');
      this.failures.report(error);
      this.lookupFailure = this.snackBar.error(Messages.LOOKUP_FAILED(failureReason(error)));
      return undefined;
    }
  }

  private async show(outcome: KioskOutcome): Promise<void> {
    if (!outcome) {
      this.audio.play('error');
      this.refusals.next();
    } else if ('refusals' in outcome) {
      this.refusals.next();
      await this.refuse(outcome.heading, outcome.refusals.join('\n'));
    } else {
      this.audio.play('success');
      this.snackBar.dismiss();
      this.step.set({ summary: outcome });
    }
  }

  private async refuse(heading: string, message: string): Promise<void> {
    this.reset();
    this.audio.play('error');
    this.alert = await this.modal.open({
      modalType: SystemAlertModalType.ERROR,
      heading,
      message,
      closeTimeout: SystemAlertCloseTimeout.LONG,
    });
  }
}
