import type { FlexTimeActivity } from '#generated/flex_time';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';

/** Returns the main teachers of these activities, without duplicates and sorted by name. */
export function teacherOptions(
  activities: readonly (FlexTimeActivity | undefined)[],
): FormSelectOption<string>[] {
  const teachers = activities.flatMap(activity => activity?.createdByPerson ?? []);
  return [...new Map(teachers.map(({ hash, name }) => [hash, name]))]
    .map(([value, label]) => ({ label, value }))
    .sort((a, b) => compareTexts(a.label, b.label));
}
