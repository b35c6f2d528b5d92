import { Service, computed, inject, signal } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert';
import { FailureService } from '#ui/failure';
import { MyClassActionsService } from '../actions/my-class-actions-service.ts';
import { MY_CLASS_FORM_ERRORS, MyClassMessages } from '../my-class-messages.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import type { MyClassAction } from '../state/my-class-types.ts';
import { createAssignmentFields } from './assignment-fields.ts';
import {
  type Assignment,
  type AssignmentResult,
  injectAssignmentRunners,
} from './assignment-runners.ts';

/** Gives the chosen action to the selected students. */
@Service({ autoProvided: false })
export class MyClassAssignerService {
  private readonly actions = inject(MyClassActionsService);
  private readonly failures = inject(FailureService);
  private readonly runners = injectAssignmentRunners();
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly store = inject(MyClassStore);

  readonly details = createAssignmentFields(this.store.selectedAction);

  private readonly wasRefused = signal(false);
  private readonly missing = computed(() => {
    const { selectedAction, selectedStudents, hallpass, other } = MY_CLASS_FORM_ERRORS;
    const { fields } = this.details;
    return [
      ...(this.store.selectedAction() ? [] : [selectedAction]),
      ...(this.store.selectedStudents().length ? [] : [selectedStudents]),
      ...(fields.date().invalid() || fields.time().invalid() ? [hallpass] : []),
      ...(fields.duration().invalid() || fields.dueDate().invalid() ? [other] : []),
      ...(fields.notes().invalid()
        ? fields
            .notes()
            .errorSummary()
            .map(one => one.message!)
        : []),
    ];
  });
  /** Why the last attempt was refused, as far as it still holds. */
  readonly errors = computed(() => (this.wasRefused() ? this.missing() : []));

  async assign({ isTardyCheckIn = false } = {}): Promise<void> {
    const { store, details } = this;
    if (store.isLocked()) return;
    const isRefused = this.missing().length > 0;
    this.wasRefused.set(isRefused);
    if (isRefused) return;

    const action = store.selectedAction()!;
    const students = store.selectedStudents();
    const fields = details.model();
    store.state.set('submitting');
    try {
      const listId = this.actions.listId();
      const result = await this.run(action, { students, fields, listId, isTardyCheckIn });
      // The teacher cancelled or everybody was refused: the selection stays for another attempt.
      if (!result.successHashes.length) return;
      this.actions.saveAssignment(result.successHashes, action);
      store.unselect(students);
      store.mobileProgress.set('select');
      if (details.model() === fields) details.reset();
      if (result.successMessage) this.snackBar.success(result.successMessage);
    } catch (error) {
      this.failures.show(MyClassMessages.ASSIGNING_ACTION_ERROR, error);
    } finally {
      store.state.set('idle');
    }
  }

  private run(action: MyClassAction, assignment: Assignment): Promise<AssignmentResult> {
    const run = this.runners[action.assignmentType] as (
      action: MyClassAction,
      assignment: Assignment,
    ) => Promise<AssignmentResult>;
    return run(action, assignment);
  }
}
