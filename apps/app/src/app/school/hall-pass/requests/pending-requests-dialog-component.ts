/*
 * Shows a countdown and the state of each request until all have an answer. Answers come from
 * three sources: realtime events, a regular check of the user's passes, and the cancel button. All
 * of them end in settle, which keeps the first answer for a request and closes the dialog with the
 * collected answers once none is missing. When the countdown reaches 0, a last check marks
 * whatever is still open as timed out.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RealtimeEventsService } from '#app/session/realtime-events/realtime-events-service.ts';
import { HallPassStatus, formatCountdown } from '#domain/hall-pass/hall-pass-status.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SECOND, injectNow } from '#ui/time/inject-now.ts';
import {
  HallPassMessages,
  HallPassRequestMessages,
  HpmActionMessages,
} from '../hall-pass-messages.ts';
import { HallPassService } from '../hall-pass-service.ts';
import { ANSWER_EVENTS, type RequestOutcome, noticeOf, outcomeOf } from './request-outcome.ts';

/**
 * The passId identifies a request within the dialog, so it must not occur twice in one list. Two
 * requests with the same id would share one answer, and the dialog would wait for a second that
 * cannot come.
 */
export interface PendingRequest {
  readonly passId: number;
  /** The student's name. */
  readonly name: string;
}

export interface AnsweredRequest extends PendingRequest {
  readonly outcome: RequestOutcome;
  readonly note: string;
  /** True if the user pressed "Cancel request" here, and so needs no message about it. */
  readonly isOwnCancellation?: boolean;
}

/**
 * The seconds are the time left when the dialog opens. onCancel is called only after the server
 * has accepted a cancellation, and before the dialog can close because of it.
 */
export interface PendingRequestsData {
  readonly requests: readonly PendingRequest[];
  readonly passName: string;
  readonly approverName: string;
  readonly seconds: number;
  readonly onCancel: (passId: number) => void;
}

/** How often to check for an answer whose event was lost on a poor connection, in seconds. */
const CHECK_PERIOD = 10;

/**
 * Shows the requests that wait for approval. Closes with the answers when there is one for each.
 */
@Component({
  selector: 'sl-pending-requests-dialog',
  imports: [DialogFrameComponent, SlBtnComponent],
  template: `
    <sl-dialog-frame
      centered
      icon="sl-hallpass-menu"
      iconColor="var(--sl-color-hall-pass)"
      [heading]="messages.WAITING_TITLE"
      [message]="messages.WAITING_FOR(data.passName, data.approverName)"
      [actions]="actions"
    >
      <p class="header-lg" role="timer">{{ clock() }}</p>
      <ul>
        @for (request of data.requests; track request.passId) {
          <li>
            <b>{{ request.name }}</b>
            @if (answers().get(request.passId); as answer) {
              {{ messages.OUTCOME[answer.outcome] }}
            } @else {
              <sl-btn
                variant="outlined"
                size="small"
                [disabled]="calls.isRunning()"
                (pressed)="cancel(request.passId)"
              >
                {{ messages.CANCEL_REQUEST }}
              </sl-btn>
            }
          </li>
        }
      </ul>
    </sl-dialog-frame>
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      font-variant-numeric: tabular-nums;
    }
    ul {
      width: 100%;
      margin: 0;
      padding: 0;
    }
    li {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 1rem;
      min-height: 3rem;
      border-top: 1px solid var(--sl-border);
      text-align: left;
    }
    sl-btn {
      flex: none;
    }
    /* With large text, the button is below the name. */
    @media (width < 320px) {
      li {
        flex-wrap: wrap;
        gap: 0.25rem;
        padding-block: 0.5rem;
      }
    }
  `,
})
export class PendingRequestsDialogComponent {
  private readonly dialog = inject<DialogRef<AnsweredRequest[]>>(DialogRef);
  private readonly failures = inject(FailureService);
  private readonly hallPasses = inject(HallPassService);
  protected readonly calls = injectCallRunner();
  protected readonly data = inject<PendingRequestsData>(DIALOG_DATA);
  protected readonly messages = HallPassRequestMessages;
  protected readonly actions = [{ label: HallPassMessages.CLOSE, variant: 'text' }] as const;

  private readonly now = injectNow();
  /**
   * Fixed once at the start. The time left is calculated from it on each tick, so late or skipped
   * ticks add no error. It reads data, which therefore has to be declared above.
   */
  private readonly deadline = Date.now() + this.data.seconds * SECOND;
  /**
   * Rounds up, so 89.2 seconds show as 90. The current time may be slightly older than the
   * deadline's starting point: with 90 seconds and a clock 0.4 behind, the result would be 91, and
   * the upper limit keeps it at 90.
   */
  private readonly secondsLeft = computed(() => {
    const left = Math.ceil((this.deadline - this.now().getTime()) / SECOND);
    return Math.min(Math.max(0, left), this.data.seconds);
  });
  protected readonly clock = computed(() => formatCountdown(this.secondsLeft()));
  /**
   * Replaced by a new Map for each answer, because a signal does not notice a change inside the
   * same Map.
   */
  protected readonly answers = signal<ReadonlyMap<number, AnsweredRequest>>(new Map());
  /**
   * The request that is being cancelled. The event about it may arrive before the call's answer.
   */
  private cancellingId: number | undefined;

  constructor() {
    inject(RealtimeEventsService)
      .observe(ANSWER_EVENTS)
      .pipe(takeUntilDestroyed())
      .subscribe(event => {
        const notice = noticeOf(event);
        if (notice) this.settle(notice.id, outcomeOf(event), notice.noteToRequester);
      });
    // Runs when the number of whole seconds changes. From 25 seconds, it checks at 20, 10 and 0;
    // from 30, also at once. The check is untracked so that signals read in it don't trigger the
    // effect again.
    effect(() => {
      const left = this.secondsLeft();
      if (left % CHECK_PERIOD === 0) void untracked(() => this.check(left === 0));
    });
  }

  protected cancel(passId: number): void {
    const cancel = async () => {
      // Set before the call, so that an event that overtakes the response is still recognised as
      // the user's own cancellation. One id is enough, because the buttons are disabled while a
      // call runs.
      this.cancellingId = passId;
      try {
        await this.hallPasses.cancelHallPass(passId);
        this.data.onCancel(passId);
        // Does nothing if the event has already settled this request. After a failed call this
        // line is not reached, and the request stays open.
        this.settle(passId, 'cancelled');
      } finally {
        this.cancellingId = undefined;
      }
    };
    void this.calls.run(cancel, { failed: HpmActionMessages.CANCEL_ERROR });
  }

  private async check(isOver: boolean): Promise<void> {
    // After a failure the loop below has nothing to go through, but the time-out at the end still
    // applies.
    const listed = await this.hallPasses
      .listPasses({ show_mine: true })
      .catch(this.failures.report);
    for (const { hallPass } of listed ?? []) {
      const { id, approvalDate, deniedTime, status, noteToRequester } = hallPass!;
      // The order matters. An approved pass counts as approved even if it has expired since, and
      // an expired one counts as timed out even if it has a denied time. A pass that matches none
      // of these is still waiting.
      if (approvalDate) this.settle(id, 'approved', noteToRequester);
      else if (status === HallPassStatus.EXPIRED) this.settle(id, 'timedOut');
      else if (deniedTime) this.settle(id, 'denied', noteToRequester);
    }
    // Comes after the loop, so that an answer found in the last check wins over the time-out.
    if (isOver) for (const { passId } of this.data.requests) this.settle(passId, 'timedOut');
  }

  private settle(passId: number, outcome: RequestOutcome, note = ''): void {
    const { requests } = this.data;
    const request = requests.find(one => one.passId === passId);
    // Ignores passes that are not in this dialog, since events and the list may concern others. A
    // second answer for the same request is dropped as well.
    if (!request || this.answers().has(passId)) return;
    const isOwnCancellation = outcome === 'cancelled' && passId === this.cancellingId;
    const answer = { ...request, outcome, note, isOwnCancellation };
    this.answers.update(answers => new Map(answers).set(passId, answer));
    // The answers are returned in the order in which they came, not in that of the requests. If
    // the second of three is answered first, it is first in the result.
    if (this.answers().size === requests.length) this.dialog.close([...this.answers().values()]);
  }
}
