import { max, maxLength, min, schema } from '@angular/forms/signals';
import { CheckinReasonType } from '#domain/checkin/checkin-rules.ts';
import type { CheckinReason } from '#generated/checkin';
import { requiredText } from '#ui/form/required-text.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { DEFAULT_REASON_COLOR, reasonColor } from '../reason-color.ts';

export type ReasonFormValue = ReturnType<typeof toReasonForm>;

/** Returns the form values of a reason, or those of a new one. */
export const toReasonForm = (reason?: CheckinReason) => ({
  name: reason?.name ?? '',
  icon: reason?.icon ?? 'checkin-1',
  color: reason ? reasonColor(reason) : DEFAULT_REASON_COLOR,
  pointReward: (reason?.pointReward ?? 0) as number | null,
  behaviorId: reason?.behaviorId ?? 0,
  hallPassId: reason?.hallPassId ?? 0,
  consequenceId: reason?.consequenceId ?? 0,
  allowCheckout: !!reason?.allowCheckout,
  allowMultipleCheckins: !!reason?.allowMultipleCheckins,
  autoEndHallPass: !!reason?.autoEndHallPass,
  availableInKiosk: !!reason?.availableInKiosk,
  blockNoAccess: !!reason?.blockNoAccess,
  enableStudentPhoto: !!reason?.enableStudentPhoto,
  selfCheckIn: !!reason?.selfCheckIn,
  showAbsentees: !!reason?.showAbsentees,
  restriction: reason?.restriction as RestrictionValue | undefined,
});

export const reasonFormSchema = schema<ReasonFormValue>(path => {
  requiredText(path.name);
  maxLength(path.name, 65);
  min(path.pointReward, -9999);
  max(path.pointReward, 9999);
});

/**
 * Merges the form's values into the stored reason. The restriction is sent in two forms, nested and
 * flat.
 */
export function fromReasonForm(value: ReasonFormValue, stored: Partial<CheckinReason> = {}) {
  const { restriction = {} } = value;
  const { $typeName, $unknown, membershipList, ...kept } = stored;
  return {
    ...kept,
    ...value,
    name: value.name.trim(),
    checkinReasonType: stored.checkinReasonType || CheckinReasonType.CHECKIN,
    pointReward: Math.round(value.pointReward ?? 0),
    restriction,
    roles: restriction.roles ?? [],
    grades: restriction.grades ?? [],
    userLists: restriction.userLists ?? [],
    stickerIds: restriction.stickerIds ?? [],
    sorlagrouphashes: restriction.sorlaGroupHashes ?? [],
    restrictedCheckinReasonId: restriction.restrictedCheckinReasonId ?? 0,
    membershipList: restriction.membershipList,
  };
}
