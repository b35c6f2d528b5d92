import { type Signal, linkedSignal } from '@angular/core';
import { form, max, min, required, validate } from '@angular/forms/signals';
import { addDays, endOfDay } from 'date-fns';
import {
  type PassSchedule,
  requireStart,
  suggestedStart,
} from '#app/school/hall-pass/pass-schedule.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import {
  type MyClassAction,
  MyClassAssignmentType as Type,
  isSameAction,
} from '../state/my-class-types.ts';
import { isFlexCheckInAction } from '../actions/my-class-actions.ts';
import { MyClassMessages as Messages } from '../my-class-messages.ts';

const MAX_NOTE_LENGTH = 180;
const DEFAULT_PASS_MINUTES = 5;
const MAX_PASS_MINUTES = 999;

/** Each kind has its own note, so that a note never ends up with the wrong kind of action. */
const NO_NOTES = { hallpass: '', behavior: '', consequence: '', check_in: '' };
export type NoteKind = keyof typeof NO_NOTES;

export interface AssignmentFields extends PassSchedule {
  readonly notes: Readonly<Record<NoteKind, string>>;
  /** The duration of a pass, in minutes. */
  readonly duration: number | null;
  readonly approverHash: string | null;
  readonly approverName: string;
  /** The day until which a consequence must be completed. */
  readonly dueDate: Date | null;
}

/** The kind of note that the action accepts, if any. */
export function noteKindOf(action: MyClassAction | null): NoteKind | undefined {
  if (isFlexCheckInAction(action)) return 'check_in';
  if (action?.assignmentType === Type.CONSEQUENCE && !action.data.addNotes) return undefined;
  const kind = action?.assignmentType;
  return kind && kind in NO_NOTES ? (kind as NoteKind) : undefined;
}

const fieldsFor = (
  action: MyClassAction | null,
  notes: AssignmentFields['notes'],
): AssignmentFields => ({
  notes,
  duration:
    (action?.assignmentType === Type.HALLPASS && action.data.defaultHallPassTime) ||
    DEFAULT_PASS_MINUTES,
  approverHash: null,
  approverName: '',
  isScheduled: false,
  date: null,
  time: '',
  dueDate:
    action?.assignmentType === Type.CONSEQUENCE && action.data.enableDueDate
      ? endOfDay(addDays(new Date(), 1))
      : null,
});

/** A pass has either an approver or a scheduled start, so this clears the approver. */
export const scheduledForLater = (): Partial<AssignmentFields> => ({
  isScheduled: true,
  ...suggestedStart(),
  approverHash: null,
  approverName: '',
});

/**
 * The data that an assignment needs besides the students. Except for the notes, the fields reset
 * with each action; `reset` empties all of them. Call it in an injection context.
 */
export function createAssignmentFields(action: Signal<MyClassAction | null>) {
  const model = linkedSignal<MyClassAction | null, AssignmentFields>({
    source: action,
    computation: (current, previous) =>
      previous && isSameAction(current, previous.source)
        ? previous.value
        : fieldsFor(current, previous?.value.notes ?? NO_NOTES),
  });

  // The page may stay open all day, or over a weekend.
  const now = injectNow(MINUTE);

  const fields = form(model, path => {
    const isPass = () => action()?.assignmentType === Type.HALLPASS;
    for (const kind of Object.keys(NO_NOTES) as NoteKind[]) {
      validate(path.notes[kind], ({ value }) =>
        noteKindOf(action()) === kind && value().length > MAX_NOTE_LENGTH
          ? { kind: 'maxLength', message: Messages.NOTE_TOO_LONG(MAX_NOTE_LENGTH) }
          : undefined,
      );
    }
    required(path.duration, { when: isPass });
    const message = Messages.DURATION_OUT_OF_RANGE(MAX_PASS_MINUTES);
    min(path.duration, 1, { message });
    max(path.duration, MAX_PASS_MINUTES, { message });
    requireStart(path, model);
    required(path.dueDate, {
      when: () => {
        const current = action();
        return current?.assignmentType === Type.CONSEQUENCE && current.data.enableDueDate;
      },
    });
    validate(path.dueDate, ({ value }) => {
      const dueDate = value();
      return dueDate && dueDate < now()
        ? { kind: 'past', message: Messages.DUE_DATE_PASSED }
        : undefined;
    });
  });

  return { fields, model, reset: () => model.set(fieldsFor(action(), NO_NOTES)) };
}
