/*
 * Carries out each change of a pass in the same way: it asks if needed, calls `HallPassService`
 * through the call runner, and shows a text for success or failure. Cancelling, ending and denying
 * go through `stop`, which also announces that the countdown is over, while starting and approving
 * don't. Two records are kept between calls: `approvalDialogs` prevents a second question about
 * the same pass, and `awaitedPassIds` holds the requests whose answers the waiting dialog takes
 * care of. The question for staff and the waiting dialog for the requester are separate paths.
 */
import { Service, inject } from '@angular/core';
import { Validators } from '@angular/forms';
import { Subject, firstValueFrom } from 'rxjs';
import { sessionSignal } from '#app/session/session-key.ts';
import type { HallPass } from '#generated/hall_pass';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalData,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { type CallOptions, injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import {
  HallPassMessages,
  HallPassRequestMessages,
  HpmActionMessages as Messages,
} from './hall-pass-messages.ts';
import { HallPassService } from './hall-pass-service.ts';
import type { HallPassDashboardItem } from './pass-status.ts';
import { withRefusal } from './refusal-messages.ts';
import {
  type AnsweredRequest,
  type PendingRequest,
  PendingRequestsDialogComponent,
  type PendingRequestsData,
} from './requests/pending-requests-dialog-component.ts';

/**
 * 'cancelled' means that the user declined the question, not that the pass was cancelled.
 */
type ActionResult = 'success' | 'cancelled' | 'error';
/**
 * The part of a pass that the dialogs need. The student is optional, and without one the name is
 * passed on as an empty text.
 */
type ShownPass = Pick<HallPass, 'id' | 'note' | 'requestedByPersonView'> &
  Partial<Pick<HallPassDashboardItem, 'recipientPersonView'>>;

export interface ApprovalRequest {
  readonly passId: number;
  readonly passName: string;
  readonly studentName: string;
  /** Set if somebody else made the request for the student. */
  readonly requesterName?: string | undefined;
  readonly note?: string | undefined;
  /** The time until the request expires, if it is known. */
  readonly seconds?: number | undefined;
  /**
   * True if the user has pressed "Deny", which is then the main button. The question offers both
   * answers.
   */
  readonly isDenying?: boolean;
  /** True if the question appears by itself, while the user may be typing. */
  readonly isUnasked?: boolean;
}

const { CLOSE, CONFIRM } = SystemAlertCloseEventType;
const MAX_NOTE_LENGTH = 180;

/** Changes passes, and shows the results. The methods with "Confirm" in their names ask first. */
@Service()
export class HallPassActionsService {
  private readonly calls = injectCallRunner();
  private readonly hallPasses = inject(HallPassService);
  private readonly host = inject(OverlayHost);
  private readonly modal = inject(SystemAlertModalService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /**
   * Holds the promise of each dialog and not the dialog, so a pass is already registered while its
   * dialog is still opening.
   */
  private readonly approvalDialogs = new Map<number, ReturnType<SystemAlertModalService['open']>>();
  /**
   * The Set is changed in place, so a `computed` that reads it isn't notified. `isAwaiting` gives
   * the state at the moment of the call.
   */
  private readonly awaitedPassIds = sessionSignal(() => new Set<number>());
  /**
   * Kept private so that only this class can emit. Others get the read-only observable below.
   */
  private readonly countdownChanges = new Subject<{ id: number; type: 'remove' }>();

  /** Emits each pass whose countdown has stopped because it was ended, cancelled or denied here. */
  readonly passCountdownChange$ = this.countdownChanges.asObservable();

  constructor() {
    // Loads the modal ahead of its first use. `inject` is evaluated right here, during
    // construction, although `report` runs only if the preload fails.
    this.modal.preload().catch(inject(FailureService).report);
  }

  /**
   * Resolves to whether the pass was started. It doesn't go through `stop`, because starting a
   * pass doesn't end a countdown.
   */
  start(passId: number): Promise<boolean> {
    return this.calls.run(() => this.hallPasses.startHallPass(passId), {
      failed: error => withRefusal(Messages.START_ERROR, error),
      succeeded: Messages.START_SUCCESS,
    });
  }

  async cancelConfirm(passId: number): Promise<ActionResult> {
    const isConfirmed = await this.modal.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: Messages.CANCEL_CONFIRM_TITLE,
      message: Messages.CANCEL_CONFIRM_DESC,
      confirmActionBtn: Messages.CANCEL_CONFIRM_BTN,
    });
    // Nothing has been sent at this point, so the pass is unchanged and no message is shown.
    if (!isConfirmed) return 'cancelled';
    // Wrapped in a function so that the call starts inside the runner, which then handles its
    // failure.
    const cancel = () => this.hallPasses.cancelHallPass(passId);
    return this.stop(passId, cancel, {
      succeeded: Messages.CANCEL_SUCCESS,
      failed: Messages.CANCEL_ERROR,
    });
  }

  /**
   * Names the student and the pass in the question, so that the user can notice a wrong row before
   * ending it.
   */
  async endConfirm(pass: ShownPass, passName: string): Promise<ActionResult> {
    const isConfirmed = await this.modal.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: Messages.END_CONFIRM_TITLE,
      message: Messages.END_CONFIRM_DESC,
      detailedMessage: [
        [HallPassMessages.DETAIL_STUDENT, pass.recipientPersonView?.displayName ?? ''],
        [HallPassMessages.DETAIL_PASS, passName],
      ],
      confirmActionBtn: Messages.END_CONFIRM_BTN,
    });
    return isConfirmed ? this.end(pass.id) : 'cancelled';
  }

  /** Acts without a confirmation, like `approve` and `deny`. */
  end(passId: number): Promise<ActionResult> {
    const end = () => this.hallPasses.endHallPass(passId);
    return this.stop(passId, end, {
      succeeded: Messages.END_SUCCESS,
      failed: unlessTooLate(Messages.END_ERROR, Messages.ALREADY_ENDED),
    });
  }

  /**
   * Resolves to true or false, unlike `deny`, which resolves to an `ActionResult`. It emits
   * nothing on `passCountdownChange$`.
   */
  approve(passId: number, note?: string): Promise<boolean> {
    const { APPROVE_ERROR, ALREADY_ANSWERED } = Messages;
    // Made once as a function of the error. Its text for a given error is handed to `withRefusal`
    // below.
    const withoutRule = unlessTooLate(APPROVE_ERROR, ALREADY_ANSWERED);
    return this.calls.run(() => this.hallPasses.approveHallPass(passId, note), {
      succeeded: Messages.APPROVE_SUCCESSS,
      failed: error => withRefusal(APPROVE_ERROR, error, withoutRule(error)),
    });
  }

  /**
   * A denial ends the request, so it goes through `stop` and removes the countdown as well.
   */
  deny(passId: number, note?: string): Promise<ActionResult> {
    const deny = () => this.hallPasses.denyHallPass(passId, note);
    return this.stop(passId, deny, {
      succeeded: Messages.DENY_SUCCESSS,
      failed: unlessTooLate(Messages.DENY_ERROR, Messages.ALREADY_ANSWERED),
    });
  }

  /**
   * Resolves to CONFIRM after an approval and to CLOSE after a denial. Otherwise resolves to
   * undefined.
   */
  pendingApprovalDialogConfirm(
    pass: ShownPass,
    type: { readonly name: string } | undefined,
    { isDenying = false } = {},
  ) {
    // When the student made the request, both hashes are equal and the requester's name becomes
    // empty, which drops that row from the question. If a teacher asked for the student, the
    // hashes differ and the teacher's name is shown.
    const { recipientPersonView: student, requestedByPersonView: requester } = pass;
    return this.askForApproval({
      passId: pass.id,
      passName: type?.name ?? '',
      studentName: student?.displayName ?? '',
      requesterName: requester?.personHash === student?.personHash ? '' : requester?.displayName,
      note: pass.note,
      isDenying,
    });
  }

  /**
   * Asks the question, sends the answer and resolves to the outcome, as
   * `pendingApprovalDialogConfirm` describes. It also resolves to undefined if the call for the
   * answer fails, so a caller can't tell that from a dismissed dialog.
   */
  async askForApproval(request: ApprovalRequest): Promise<SystemAlertCloseEventType | undefined> {
    const { passId } = request;
    // Only one question per pass may be open. The second caller gets undefined at once, and the
    // first one still receives the answer. No `await` may come between this check and the `set`
    // below, or two callers could both pass it.
    if (this.approvalDialogs.has(passId)) return undefined;
    const opening = this.modal.open({
      ...approvalQuestion(request),
      // When the time is up, the dialog is closed from here through the same map that
      // `closeApprovalDialog` uses for other callers.
      onTimerEnd: () => void this.closeApprovalDialog(passId),
    });
    this.approvalDialogs.set(passId, opening);
    // The default value makes a dialog that closes without an event resolve to undefined instead
    // of throwing. `finally` removes the entry even if opening fails. Otherwise this pass could
    // never be asked about again.
    const answer = await opening
      .then(({ closed }) => firstValueFrom(closed, { defaultValue: undefined }))
      .finally(() => this.approvalDialogs.delete(passId));

    // The main button gives CONFIRM and the other one CLOSE, whatever their labels are. If
    // `isDenying` is set, the main button says "Deny": pressing it gives CONFIRM, which matches
    // `denying`, so the pass is denied and the method returns CLOSE. The result therefore tells
    // the outcome and not the button.
    const [approving, denying] = request.isDenying ? [CLOSE, CONFIRM] : [CONFIRM, CLOSE];
    if (answer?.type === approving) {
      return (await this.approve(passId, answer.inputValue)) ? CONFIRM : undefined;
    }
    // Covers a dialog that was dismissed or timed out without a choice. No call is made, and the
    // request stays open.
    if (answer?.type !== denying) return undefined;
    return (await this.deny(passId, answer.inputValue)) === 'success' ? CLOSE : undefined;
  }

  /** Resolves to whether a dialog was open for the pass. */
  async closeApprovalDialog(passId: number): Promise<boolean> {
    // Waits for a dialog that is still opening, so it can be closed as well. Without an entry,
    // this gives undefined and the method resolves to false.
    const dialog = await this.approvalDialogs.get(passId);
    dialog?.close();
    return !!dialog;
  }

  /** Whether the waiting dialog will show the answer for this pass, or has already shown it. */
  isAwaiting(passId: number): boolean {
    return this.awaitedPassIds().has(passId);
  }

  /**
   * Shows the waiting dialog to the person who made the requests, and then the answers. Resolves
   * when they have been read, or when the user stops waiting. In that case, the requests stay open.
   * `onClose` is called once for each request.
   */
  async showPendingCancellationDialog(
    requests: readonly PendingRequest[],
    passName: string,
    approverName: string,
    seconds: number,
    handlers: { onCancel?: (passId: number) => void; onClose?: () => void } = {},
  ): Promise<readonly AnsweredRequest[]> {
    // The countdown is removed before the caller's handler runs, so the handler can rely on the
    // event having been sent.
    const onCancel = (id: number) => {
      this.countdownChanges.next({ id, type: 'remove' });
      handlers.onCancel?.(id);
    };
    const data: PendingRequestsData = { requests, passName, approverName, seconds, onCancel };
    // The same Set is used before and after the wait. The IDs are added before the dialog opens,
    // so `isAwaiting` is already true if an answer arrives early.
    const awaited = this.awaitedPassIds();
    for (const { passId } of requests) awaited.add(passId);
    const { closed } = this.host.openDialog<AnsweredRequest[]>(PendingRequestsDialogComponent, {
      data,
    });
    // An empty list stands for a user who stopped waiting.
    const answers = (await firstValueFrom(closed, { defaultValue: undefined })) ?? [];
    // The check of the length matters because `every` is true for an empty list. Without it, a
    // user who only stopped waiting would read that the request was cancelled. If all requests
    // were withdrawn by the user, a short message is enough.
    if (answers.length && answers.every(({ isOwnCancellation }) => isOwnCancellation)) {
      this.snackBar.success(HallPassRequestMessages.HEADING.cancelled);
    } else if (answers.length) {
      await this.showAnswers(answers, passName);
    }
    // After answers, the IDs stay in the Set, so `isAwaiting` remains true and others can tell
    // that these were already shown. If the user stopped waiting, they are removed, because the
    // answers are still to come. Three requests lead to three calls of `onClose`.
    for (const { passId } of requests) {
      if (!answers.length) awaited.delete(passId);
      handlers.onClose?.();
    }
    return answers;
  }

  /**
   * Shows the answers in one dialog, a row for each, and resolves when it has been closed.
   */
  async showAnswers(answers: readonly AnsweredRequest[], passName: string): Promise<void> {
    const { HEADING, OUTCOME, ANSWERED } = HallPassRequestMessages;
    const outcomes = new Set(answers.map(({ outcome }) => outcome));
    // Two approvals share one outcome, so the heading is that of 'approved' and the dialog is a
    // success. An approval and a denial make two outcomes, so `shared` is undefined and a general
    // heading appears with the warning style. An empty list also gives undefined, without reading
    // `answers[0]`.
    const shared = outcomes.size === 1 ? answers[0]!.outcome : undefined;
    const { closed } = await this.modal.open({
      modalType:
        shared === 'approved' ? SystemAlertModalType.SUCCESS : SystemAlertModalType.WARNING,
      heading: shared ? HEADING[shared] : ANSWERED,
      message: passName,
      isUnasked: true,
      detailedMessage: answers.map(({ name, outcome, note }) => [
        name,
        note ? `${OUTCOME[outcome]}: ${note}` : OUTCOME[outcome],
      ]),
    });
    await firstValueFrom(closed, { defaultValue: undefined });
  }

  /**
   * The common end of `cancelConfirm`, `end` and `deny`. It turns the runner's result into an
   * `ActionResult`.
   */
  private async stop(
    id: number,
    call: () => Promise<void>,
    texts: CallOptions,
  ): Promise<ActionResult> {
    // The event is sent only after the call has succeeded. If the call rejects, the line after it
    // is skipped, so the countdown goes on for a pass that is still open.
    const run = async () => {
      await call();
      this.countdownChanges.next({ id, type: 'remove' });
    };
    return (await this.calls.run(run, texts)) ? 'success' : 'error';
  }
}

/** The close button gives the other answer. Escape and the close icon leave the request open. */
function approvalQuestion(request: ApprovalRequest): SystemAlertModalData {
  // Rows with an empty value are filtered out below, so a missing note or requester leaves no
  // blank line.
  const rows = [
    [HallPassMessages.DETAIL_STUDENT, request.studentName],
    [HallPassMessages.DETAIL_PASS, request.passName],
    [HallPassMessages.DETAIL_REQUESTER, request.requesterName ?? ''],
    [HallPassMessages.DETAIL_NOTE, request.note ?? ''],
  ] as const;
  // The order matters: the spread at the end replaces the heading, message and both buttons when
  // the user is denying. If `isDenying` isn't set, it adds nothing. An unknown remaining time is
  // passed as 0.
  return {
    heading: Messages.PENDING_TITLE,
    message: Messages.APPROVE_CONFIRM_DESC,
    icon: 'sl-hallpass-menu',
    iconColor: 'hall-pass',
    detailedMessage: rows.filter(([, value]) => value),
    input: {
      placeholder: Messages.NOTE_TO_REQUESTER,
      validators: [Validators.maxLength(MAX_NOTE_LENGTH)],
    },
    confirmActionBtn: Messages.APPROVE_CONFIRM_BTN,
    closeBtn: Messages.DENY_CONFIRN_BTN,
    timer: request.seconds ?? 0,
    isUnasked: !!request.isUnasked,
    ...(request.isDenying && {
      heading: Messages.DENY_CONFIRM_TITLE,
      message: Messages.DENY_CONFIRM_DESC,
      confirmActionBtn: Messages.DENY_CONFIRN_BTN,
      closeBtn: Messages.APPROVE_CONFIRM_BTN,
    }),
  };
}
