import { Service, computed, inject, signal } from '@angular/core';
import { HallPassActionsService } from '#app/school/hall-pass/hall-pass-actions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { requestTimeoutSeconds } from '#domain/hall-pass/hall-pass-rules.ts';
import type { HallPassWithType } from '#generated/hall_pass';
import { PingSound } from '#platform/audio/ping-sound.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '#ui/alert/system-alert-snack-bar-service.ts';
import { canRetryChange, unlessTooLate } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { MyClassActionsService } from '../actions/my-class-actions-service.ts';
import { MY_CLASS_FORM_ERRORS, MyClassMessages } from '../my-class-messages.ts';
import { MyClassHallPassService } from '../state/my-class-hall-pass-service.ts';
import { MyClassSoundService } from '../state/my-class-sound-service.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import type { MyClassAction, MyClassFlexAction, MyClassStudent } from '../state/my-class-types.ts';
import { type AssignmentFields, createAssignmentFields } from './assignment-fields.ts';
import {
  type Assignment,
  type AssignmentResult,
  type Success,
  injectAssignmentRunners,
} from './assignment-runners.ts';

const namesOf = (missing: readonly MyClassStudent[]): string =>
  MyClassMessages.NO_LONGER_ON_LIST(
    missing.map(({ firstName, lastName }) => `${firstName} ${lastName}`),
  );

/** Assigns the chosen action to the selected students. */
@Service({ autoProvided: false })
export class MyClassAssignerService {
  private readonly actions = inject(MyClassActionsService);
  private readonly failures = inject(FailureService);
  private readonly hallPassActions = inject(HallPassActionsService);
  private readonly passes = inject(MyClassHallPassService);
  private readonly runners = injectAssignmentRunners();
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sorla = inject(SorlaFacade);
  private readonly sounds = inject(MyClassSoundService);
  private readonly store = inject(MyClassStore);

  readonly details = createAssignmentFields(this.store.selectedAction);

  /**
   * Whether the teacher has written any note, even for another kind of action than the chosen one.
   */
  readonly hasNote = computed(() =>
    Object.values(this.details.model().notes).some(note => note.trim()),
  );
  /**
   * Whether the latest attempt checks students in as tardy. Only the button for that shows the
   * progress then.
   */
  readonly isTardyCheckIn = signal(false);
  private readonly wasRefused = signal(false);
  private lastSuccess: SystemAlertSnackbarRef | undefined;
  private readonly missing = computed(() => {
    const { selectedAction, selectedStudents, hallpass, other } = MY_CLASS_FORM_ERRORS;
    const { fields } = this.details;
    return [
      ...(this.store.selectedAction() ? [] : [selectedAction]),
      ...(this.store.selectedStudents().length ? [] : [selectedStudents]),
      ...(fields.date().invalid() || fields.time().invalid() ? [hallpass] : []),
      ...[fields.duration, fields.dueDate, fields.notes].flatMap(field =>
        field()
          .errorSummary()
          .map(({ message }) => message ?? other),
      ),
    ];
  });
  /**
   * The reasons for which the last attempt was refused, without those that have been resolved
   * since.
   */
  readonly formErrors = computed(() => (this.wasRefused() ? this.missing() : []));

  /** Registers students for a flex activity directly from their cards. */
  async assignFlexActivity(
    value: MyClassFlexAction,
    students: readonly MyClassStudent[],
  ): Promise<void> {
    if (this.store.isLocked()) return;
    const groups = this.store.actionGroups();
    const action = groups
      .find(group => group.value === 'flex_time')
      ?.items.find(item => item.value === value);
    this.store.setPreferences({ category: 'flex_time' });
    this.store.selectAction(action ?? null);
    this.store.select(students);
    await this.assign();
  }

  async assign({ isTardyCheckIn = false } = {}): Promise<void> {
    const { store, details } = this;
    if (store.isLocked()) return;
    const isRefused = this.missing().length > 0;
    this.wasRefused.set(isRefused);
    if (isRefused) return;

    const action = store.selectedAction()!;
    const students = store.selectedStudents();
    const fields = details.model();
    this.isTardyCheckIn.set(isTardyCheckIn);
    this.dismissSuccess();
    store.formState.set('submitting');
    try {
      const [list] = store.lists();
      const listId = this.actions.listId();
      const assignment = { students, fields, list, listId, isTardyCheckIn };
      this.conclude(action, assignment, await this.run(action, assignment));
    } catch (error) {
      this.showFailure(action, error);
    } finally {
      store.formState.set('idle');
    }
  }

  /** Otherwise the message would seem to belong to the next assignment. */
  dismissSuccess(): void {
    this.lastSuccess?.dismiss();
  }

  private conclude(action: MyClassAction, assignment: Assignment, result: AssignmentResult): void {
    if (result.outcome === 'cancelled') return;
    if (result.outcome === 'failed') this.refreshActions(action, result.error);
    // Whoever was refused stays selected for another attempt.
    else if (result.outcome === 'refused') {
      this.store.unselect(result.left);
      if (result.left.length) this.snackBar.warning(namesOf(result.left));
    } else this.finish(action, assignment, result);
    // It may take long, and those who were refused have been named already.
    if (result.outcome !== 'assigned') void this.store.dropMissing();
  }

  private finish(
    action: MyClassAction,
    { students, fields }: Assignment,
    { successHashes, successMessage, passes, left = [] }: Success,
  ): void {
    const { store, details } = this;
    this.actions.saveAssignment(successHashes, action);
    if (passes) this.showPasses(passes, action.label, fields);
    if (action.assignmentType === 'flex_time') store.reloadStudents();
    store.unselect(students);
    store.mobileProgress.set('select');
    if (details.model() === fields) details.reset();
    this.sounds.play(PingSound.POSITIVE_PING);
    const message = [successMessage, left.length && namesOf(left)].filter(Boolean).join('. ');
    if (message) this.lastSuccess = this.snackBar.success(message);
  }

  /** The school may have switched the action off since the page loaded its actions. */
  private showFailure(action: MyClassAction, error: unknown): void {
    const { ASSIGNING_ACTION_ERROR: failed, NO_LONGER_OFFERED } = MyClassMessages;
    this.refreshActions(action, error);
    // Only actions that the school defines have data.
    const text = action.data
      ? unlessTooLate(failed, NO_LONGER_OFFERED(action.label))(error)
      : failed;
    const message = this.failures.show(text, error);
    if (!canRetryChange(error)) void this.addMissing(text, message);
  }

  /**
   * Adds to the message who has left the lists, because the call may have failed for one of them. By
   * then the teacher may have gone on, and must not lose the message about the next assignment.
   */
  private async addMissing(failure: string, message: SystemAlertSnackbarRef): Promise<void> {
    const missing = await this.store.dropMissing();
    if (missing.length && message.isShown()) this.snackBar.error(`${failure}. ${namesOf(missing)}`);
  }

  private refreshActions({ data }: MyClassAction, error: unknown): void {
    if (data && !canRetryChange(error)) this.actions.refreshTypes().catch(this.failures.report);
  }

  /** Passes that need approval count as requests until the approver answers. */
  private showPasses(
    passes: readonly HallPassWithType[],
    typeName: string,
    { approverHash, approverName }: AssignmentFields,
  ): void {
    this.passes.addPasses(passes);
    if (!approverHash) return;
    const requests = passes.map(({ hallPass }) => {
      const { firstName = '', lastName = '' } = hallPass!.recipientPersonView ?? {};
      return { name: `${firstName} ${lastName}`, passId: hallPass!.id };
    });
    const seconds = requestTimeoutSeconds('staff', key => this.sorla.getSetting(key));
    const onCancel = (passId: number) => this.passes.removePass(passId);
    void this.hallPassActions.showPendingCancellationDialog(
      requests,
      typeName,
      approverName,
      seconds,
      { onCancel },
    );
  }

  private run(action: MyClassAction, assignment: Assignment): Promise<AssignmentResult> {
    const run = this.runners[action.assignmentType] as (
      action: MyClassAction,
      assignment: Assignment,
    ) => Promise<AssignmentResult>;
    return run(action, assignment);
  }
}
