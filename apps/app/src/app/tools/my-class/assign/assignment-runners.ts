/*
 * Carries out assignments on the My Class page: each kind of action has one function that calls
 * the matching service and turns its answer into an `AssignmentResult`. The assigner service picks
 * the function by the action's `assignmentType`, passes it the values of the attempt as an
 * `Assignment`, and decides from the outcome what to unselect, reset and announce. The functions
 * leave the choice of outcome to `toResult`, which compares the number of successes with the
 * number of selected students, except when a call fails or the teacher cancels.
 */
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

/**
 * The values of one attempt, read before the call starts, so that edits made while it runs don't
 * change what is sent.
 */
export interface Assignment {
  readonly students: readonly MyClassStudent[];
  /**
   * The same object as in the form model, not a copy. The assigner compares the two afterwards and
   * resets the form only if they are still identical.
   */
  readonly fields: AssignmentFields;
  /** The first of the chosen lists. */
  readonly list: MyClassList | undefined;
  /** Its ID, if it is a user list. */
  readonly listId: number | undefined;
  readonly isTardyCheckIn: boolean;
}

export interface Success {
  /**
   * Person hashes. Their number decides whether the outcome is refused, partly assigned or
   * assigned.
   */
  readonly successHashes: readonly string[];
  readonly successMessage?: string | undefined;
  readonly passes?: readonly HallPassWithType[];
  /** Students who have left the school, unless a dialog has already named them. */
  readonly left?: readonly MyClassStudent[];
}

/** What became of an assignment. Refusals by a dialog and the failure of "failed" were shown. */
export type AssignmentResult =
  | ({ readonly outcome: 'assigned' | 'partly assigned' } & Success)
  | { readonly outcome: 'refused'; readonly left: readonly MyClassStudent[] }
  | { readonly outcome: 'cancelled' }
  | { readonly outcome: 'failed'; readonly error: unknown };

/**
 * Narrows the union to the actions of one kind, so that each function knows the type of its
 * `data`.
 */
type ActionOf<Type> = Extract<MyClassAction, { readonly assignmentType: Type }>;
/**
 * A mapped type, so a new assignment type doesn't compile until it has a function here.
 */
type Runners = {
  readonly [Type in MyClassAssignmentType]: (
    action: ActionOf<Type>,
    assignment: Assignment,
  ) => Promise<AssignmentResult>;
};

const hashesOf = ({ students }: Assignment) => students.map(({ personHash }) => personHash);

/**
 * Of five students, five successes give `assigned`, three give `partly assigned` and none gives
 * `refused`.
 */
function toResult({ students }: Assignment, success: Success): AssignmentResult {
  const { length: count } = success.successHashes;
  // A refusal keeps only the students who have left. The message is dropped, so callers may build
  // one without checking for zero.
  if (!count) return { outcome: 'refused', left: success.left ?? [] };
  return { outcome: count < students.length ? 'partly assigned' : 'assigned', ...success };
}

/** For calls that refuse only students who have left the school. */
function withoutLeavers(
  what: string,
  assignment: Assignment,
  successHashes: readonly string[],
): AssignmentResult {
  const { students } = assignment;
  // With students a, b and c and successes a and c, `left` holds b and the message counts 2 of 3.
  const left = students.filter(({ personHash }) => !successHashes.includes(personHash));
  const successMessage = MyClassMessages.ASSIGNED(what, successHashes.length, students.length);
  return toResult(assignment, { successHashes, successMessage, left });
}

/**
 * Returns a function for each kind of action. These show refusals, and reject if a call fails,
 * unless the failure was already shown.
 */
export function injectAssignmentRunners(): Runners {
  // `inject` works only in an injection context, so the services are fetched here and kept for the
  // functions, which run later. The assigner calls this from a field initializer.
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
      // A rejection becomes a value, because this failure has already been shown. If it were
      // thrown on, the assigner would show it a second time.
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
        .catch((error: unknown) => ({ error }));
      // Tests for the key and not for its value, since a promise can be rejected with anything,
      // even undefined.
      if ('error' in created) return { outcome: 'failed', error: created.error };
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
      // `left` is omitted, so the assigner names nobody again whom a dialog has named.
      return toResult(assignment, { successHashes: personHashes, passes, successMessage });
    },

    async behavior({ data }, assignment) {
      const recipientIds = hashesOf(assignment);
      // Without a user list this call gets 0, while the hall pass, consequence and check-in calls
      // get undefined.
      const { fields, listId = 0 } = assignment;
      // The answer lists those who were refused, not those who were reached, so it is inverted
      // below: of a, b and c, an answer of b leaves a and c as successes.
      const left = await root.addLoadingPromise(
        behaviors.createBehavior({
          typeId: data.id,
          message: fields.notes.behavior.trim(),
          recipientIds,
          listId,
        }),
      );
      const name = data.categoryId === BehaviorCategory.PRAISE ? 'Praise' : 'Behavior';
      const successHashes = recipientIds.filter(hash => !left.includes(hash));
      return withoutLeavers(name, assignment, successHashes);
    },

    async consequence({ data }, assignment) {
      const issuedTo = hashesOf(assignment);
      const { fields, listId } = assignment;
      // The form keeps a separate note for each kind of action, so one may be left over although
      // this consequence takes none. It isn't sent then.
      const notes = data.addNotes ? fields.notes.consequence.trim() : '';
      const consequence = { type: data.id, completeBy: fields.dueDate, issuedTo, notes };
      const created = await root.addLoadingPromise(
        consequences.createConsequences(consequence, listId),
      );
      return withoutLeavers('Consequence', assignment, recipientsOf(created, issuedTo));
    },

    async check_in({ data }, assignment) {
      const { students, fields, listId } = assignment;
      const options = {
        note: fields.notes.check_in,
        showProfilePicture: data.enableStudentPhoto,
        canBypassError: true,
        listId,
      };
      const people = students.map(toSelectorPerson);
      // The service's answer serves as the `Success` itself, so its hashes decide the outcome.
      return toResult(assignment, await checkins.createCheckinWithDialogs(people, data, options));
    },

    async communication(_action, assignment) {
      // One conversation is started for all students together, so all of them count as successes
      // once the call resolves.
      const successHashes = hashesOf(assignment);
      const id = await saves.add(messaging.startConversation(successHashes));
      // Opening the conversation takes the place of a success message.
      await navigator.navigateByConversationId(id);
      return toResult(assignment, { successHashes });
    },

    async flex_time({ value }, assignment) {
      const { students, fields, list, isTardyCheckIn } = assignment;
      const action = value as MyClassFlexAction;
      const note = fields.notes.check_in;
      const successHashes = await flexTime.assign({ action, students, list, note, isTardyCheckIn });
      // Undefined means that the teacher cancelled, which leaves selection and form as they are.
      // An empty array is truthy, so it goes through `toResult` and becomes `refused`.
      return successHashes ? toResult(assignment, { successHashes }) : { outcome: 'cancelled' };
    },
  };
}
