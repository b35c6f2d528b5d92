import { hidden, max, maxLength, min, required, schema, validate } from '@angular/forms/signals';
import type { HallPassType } from '#generated/hall_pass';
import { requiredText } from '#ui/form/required-text.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { HpmTypesEditMessages } from './hpm-types-messages.ts';

export type TypeFormValue = ReturnType<typeof toTypeForm>;

/**
 * Returns the form values of a type, or those of a new one. In the three fields about ending a
 * pass, null means that the school's rule applies.
 */
export function toTypeForm(type?: HallPassType) {
  return {
    name: type?.name ?? '',
    bannerHash: type?.bannerHash ?? 'hallpass',
    color: type?.color ?? '#ea4335',
    priority: type?.priority ?? null,
    defaultHallPassTime: (type?.defaultHallPassTime ?? 0) as number | null,
    maxSimultaneousPasses: (type?.maxSimultaneousPasses ?? 0) as number | null,
    selfIssue: !!type?.selfIssue,
    requireTeacherApproval: !!type?.requireTeacherApproval,
    ignoreBlackout: !!type?.ignoreBlackout,
    ignoreLimits: !!type?.ignoreLimits,
    limitsStudents: !!type?.membershipListId,
    membershipListId: type?.membershipListId ?? 0,
    limitsDaily: !!type?.dailyPassLimit,
    dailyPassLimit: Math.max(1, type?.dailyPassLimit ?? 0) as number | null,
    manuallyEndPass: type?.manuallyEndPass?.value ?? null,
    studentCanEndPass: type?.studentCanEndPass?.value ?? null,
    canEndOnMobile: type?.canEndOnMobile?.value ?? null,
    availableInKiosk: !!type?.availableInKiosk,
    restriction: type?.restriction as RestrictionValue | undefined,
  };
}

export const typeFormSchema = schema<TypeFormValue>(path => {
  requiredText(path.name);
  maxLength(path.name, 65);
  required(path.bannerHash);
  for (const number of [path.priority, path.defaultHallPassTime, path.maxSimultaneousPasses]) {
    min(number, 0);
    max(number, 999);
  }
  hidden(path.dailyPassLimit, { when: ({ valueOf }) => !valueOf(path.limitsDaily) });
  required(path.dailyPassLimit);
  min(path.dailyPassLimit, 1);
  max(path.dailyPassLimit, 99);
  validate(path.membershipListId, ({ value, valueOf }) =>
    valueOf(path.limitsStudents) && !value()
      ? { kind: 'noList', message: HpmTypesEditMessages.LIMIT_STUDENTS_ERROR }
      : undefined,
  );
});

/** Merges the form's values into the stored type. An empty restriction removes the stored one. */
export function fromTypeForm(value: TypeFormValue, stored: Partial<HallPassType> = {}) {
  const { limitsStudents, limitsDaily, ...fields } = value;
  const { $typeName, $unknown, membershipList, ...kept } = stored;
  const whole = (number: number | null) => Math.round(number ?? 0);
  const threeState = (state: boolean | null) => (state === null ? undefined : { value: state });
  return {
    ...kept,
    ...fields,
    name: value.name.trim(),
    priority: whole(value.priority),
    defaultHallPassTime: whole(value.defaultHallPassTime),
    maxSimultaneousPasses: whole(value.maxSimultaneousPasses),
    membershipListId: limitsStudents ? value.membershipListId : 0,
    dailyPassLimit: limitsDaily ? whole(value.dailyPassLimit) : 0,
    manuallyEndPass: threeState(value.manuallyEndPass),
    studentCanEndPass: threeState(value.studentCanEndPass),
    canEndOnMobile: threeState(value.canEndOnMobile),
    restriction: value.restriction ?? {},
  };
}
