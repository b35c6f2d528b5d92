import { inject } from '@angular/core';
import { format } from 'date-fns';
import { RootService } from '#app/core/loading/root-service.ts';
import { ConversationNavigatorService } from '#app/community/messaging/conversation-navigator-service.ts';
import { MessagingFacade } from '#app/community/messaging/messaging-facade.ts';
import { BehaviorService } from '#app/school/behaviors/behavior-service.ts';
import { ConsequenceService, recipientsOf } from '#app/school/behaviors/consequence-service.ts';
import { CheckinService } from '#app/school/checkin/checkin-service.ts';
import { HallPassCreateDialogService } from '#app/school/hall-pass/hall-pass-create-dialog-service.ts';
import { scheduledStart } from '#app/school/hall-pass/pass-schedule.ts';
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import type { HallPassWithType } from '#generated/hall_pass';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { MyClassFlexTimeService } from '../flex-time/my-class-flex-time-service.ts';
import { MyClassMessages } from '../my-class-messages.ts';
import { toSelectorPerson } from '../state/to-selector-person.ts';
import type {
  MyClassAction,
  MyClassAssignmentType,
  MyClassFlexAction,
  MyClassList,
  MyClassStudent,
} from '../state/my-class-types.ts';
import type { AssignmentFields } from './assignment-fields.ts';

export interface Assignment {
  readonly students: readonly MyClassStudent[];
  readonly fields: AssignmentFields;
  /** The first of the chosen lists. */
  readonly list: MyClassList | undefined;
  /** Its ID, if it is a user list. */
  readonly listId: number | undefined;
  readonly isTardyCheckIn: boolean;
}

export interface AssignmentResult {
  /**
   * The hashes of the students who got the action. Empty if the teacher cancelled or everybody was
   * refused.
   */
  readonly successHashes: readonly string[];
  readonly successMessage?: string | undefined;
  readonly passes?: readonly HallPassWithType[];
  /** The hashes of students who have left the school, unless a dialog has already named them. */
  readonly left?: readonly string[];
  /** The failure of the call, if it has already been shown. */
  readonly shownError?: unknown;
}

type ActionOf<Type> = Extract<MyClassAction, { readonly assignmentType: Type }>;
type Runners = {
  readonly [Type in MyClassAssignmentType]: (
    action: ActionOf<Type>,
    assignment: Assignment,
  ) => Promise<AssignmentResult>;
};

const hashesOf = ({ students }: Assignment) => students.map(({ personHash }) => personHash);

function toResult(
  what: string,
  asked: readonly string[],
  successHashes: readonly string[],
): AssignmentResult {
  const successMessage = MyClassMessages.ASSIGNED(what, successHashes.length, asked.length);
  return {
    successHashes,
    successMessage,
    left: asked.filter(hash => !successHashes.includes(hash)),
  };
}

/**
 * Returns a function for each kind of action. These show refusals, and reject if a call fails,
 * unless the failure was already shown.
 */
export function injectAssignmentRunners(): Runners {
  const behaviors = inject(BehaviorService);
  const checkins = inject(CheckinService);
  const consequences = inject(ConsequenceService);
  const flexTime = inject(MyClassFlexTimeService);
  const hallPasses = inject(HallPassCreateDialogService);
  const messaging = inject(MessagingFacade);
  const navigator = inject(ConversationNavigatorService);
  const root = inject(RootService);
  const saves = inject(RunningSaves);

  return {
    async hallpass({ data }, assignment) {
      const { fields, listId } = assignment;
      const startDate = scheduledStart(fields);
      const created = await hallPasses
        .createHallPass({
          typeId: data.id,
          personHashes: hashesOf(assignment),
          duration: Math.round(fields.duration!),
          startDate,
          teacherHash: fields.approverHash ?? '',
          note: fields.notes.hallpass.trim(),
          listId,
        })
        .catch((shownError: unknown) => ({ shownError }));
      if ('shownError' in created) return { successHashes: [], ...created };
      const { personHashes, passes } = created;
      // With an approver, nothing has been assigned yet. The waiting dialog shows the result later.
      const successMessage = fields.approverHash
        ? undefined
        : MyClassMessages.ASSIGNED(
            'Hall pass',
            personHashes.length,
            assignment.students.length,
            startDate ? format(startDate, 'MMM d, h:mm a') : undefined,
          );
      return { successHashes: personHashes, passes, successMessage };
    },

    async behavior({ data }, assignment) {
      const recipientIds = hashesOf(assignment);
      const { fields, listId = 0 } = assignment;
      const left = await root.addLoadingPromise(
        behaviors.createBehavior({
          typeId: data.id,
          message: fields.notes.behavior.trim(),
          recipientIds,
          listId,
        }),
      );
      const name = data.categoryId === BehaviorCategory.PRAISE ? 'Praise' : 'Behavior';
      return toResult(
        name,
        recipientIds,
        recipientIds.filter(hash => !left.includes(hash)),
      );
    },

    async consequence({ data }, assignment) {
      const issuedTo = hashesOf(assignment);
      const { fields, listId } = assignment;
      const notes = data.addNotes ? fields.notes.consequence.trim() : '';
      const consequence = { type: data.id, completeBy: fields.dueDate, issuedTo, notes };
      const created = await root.addLoadingPromise(
        consequences.createConsequences(consequence, listId),
      );
      return toResult('Consequence', issuedTo, recipientsOf(created, issuedTo));
    },

    async check_in({ data }, { students, fields, listId }) {
      return checkins.createCheckinWithDialogs(students.map(toSelectorPerson), data, {
        note: fields.notes.check_in,
        showProfilePicture: data.enableStudentPhoto,
        canBypassError: true,
        listId,
      });
    },

    async communication(_action, assignment) {
      const successHashes = hashesOf(assignment);
      const id = await saves.add(messaging.startConversation(successHashes));
      await navigator.navigateByConversationId(id);
      return { successHashes };
    },

    async flex_time({ value }, { students, fields, list, isTardyCheckIn }) {
      const action = value as MyClassFlexAction;
      const note = fields.notes.check_in;
      return {
        successHashes: await flexTime.assign({ action, students, list, note, isTardyCheckIn }),
      };
    },
  };
}
