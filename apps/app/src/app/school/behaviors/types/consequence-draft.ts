import { apply, hidden, required, schema } from '@angular/forms/signals';
import { requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import type { ConsequenceType } from '#generated/pbis';
import { requiredCount } from '../form-rules.ts';
import { fromTypeDraft, lookRules, noticeRules, toTypeDraft, unlessZero } from './type-draft.ts';

export function toConsequenceDraft(type?: ConsequenceType) {
  return {
    ...toTypeDraft(type),
    kind: unlessZero(type?.typeId),
    description: type?.description ?? '',
    addNotes: type?.addNotes ?? true,
    hasStickers: !!type?.stickerId || !!type?.removeStickerId,
    stickerId: unlessZero(type?.stickerId),
    removeStickerId: unlessZero(type?.removeStickerId),
    enableDueDate: !requiresCompletion(type?.typeId) || !!type?.enableDueDate,
    hasAction: !!type?.overdueActionId,
    actionType: type?.overdueActionType || null,
    actionId: unlessZero(type?.overdueActionId),
    actionHasDueDate: !!type?.overdueActionDueDate,
    actionDays: (type?.overdueActionDueDate?.value ?? 0) as number | null,
  };
}

export type ConsequenceDraft = ReturnType<typeof toConsequenceDraft>;

/** Whether consequences of the type with this ID need completing. */
type NeedsCompletion = (typeId: number | null) => boolean;

/**
 * Each setting applies only if the one before it does. The form shows and saves only those that
 * apply.
 */
function settingsInForce(draft: ConsequenceDraft, needsCompletion: NeedsCompletion) {
  const offersDueDate = requiresCompletion(draft.kind);
  const dueDate = offersDueDate && draft.enableDueDate;
  const action = dueDate && draft.hasAction;
  const offersActionDays = action && needsCompletion(draft.actionId);
  const actionDays = offersActionDays && draft.actionHasDueDate;
  return { offersDueDate, dueDate, action, offersActionDays, actionDays };
}

export const consequenceRules = (needsCompletion: NeedsCompletion) =>
  schema<ConsequenceDraft>(path => {
    const unless = (setting: keyof ReturnType<typeof settingsInForce>) => ({
      when: (context: { valueOf(of: typeof path): ConsequenceDraft }) =>
        !settingsInForce(context.valueOf(path), needsCompletion)[setting],
    });
    apply(path, lookRules);
    apply(path, noticeRules);
    required(path.kind);
    hidden(path.enableDueDate, unless('offersDueDate'));
    hidden(path.hasAction, unless('dueDate'));
    hidden(path.actionType, unless('action'));
    hidden(path.actionId, unless('action'));
    hidden(path.actionHasDueDate, unless('offersActionDays'));
    hidden(path.actionDays, unless('actionDays'));
    required(path.actionType);
    required(path.actionId);
    requiredCount(path.actionDays, 0);
  });

export function fromConsequenceDraft(draft: ConsequenceDraft, needsCompletion: NeedsCompletion) {
  const { dueDate, action, actionDays } = settingsInForce(draft, needsCompletion);
  return {
    ...fromTypeDraft(draft),
    typeId: draft.kind ?? 0,
    description: draft.description,
    addNotes: draft.addNotes,
    enableDueDate: dueDate,
    ...(draft.hasStickers && {
      stickerId: draft.stickerId ?? 0,
      removeStickerId: draft.removeStickerId ?? 0,
    }),
    ...(action && {
      overdueActionId: draft.actionId ?? 0,
      overdueActionType: draft.actionType ?? '',
    }),
    ...(actionDays && { overdueActionDueDate: { value: draft.actionDays ?? 0 } }),
  };
}
