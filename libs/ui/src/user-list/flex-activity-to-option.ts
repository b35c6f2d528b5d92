import type { FlexTimeActivityInstance, FlexTimePeriod } from '#generated/flex_time';
import type { GroupedSelectOption } from '../grouped-select/grouped-select-option.ts';

/**
 * Converts an activity to an option beside the user lists. It represents the students who are
 * registered for it.
 */
export function flexActivityToOption(
  instance: FlexTimeActivityInstance,
  toText: (period: FlexTimePeriod) => string,
): GroupedSelectOption<number> {
  const { id, activity, period } = instance;
  const label = activity?.name ?? '';
  const optionLabel = period ? `${label} - ${toText(period)}` : label;
  return { value: id, label, optionLabel, data: instance };
}
