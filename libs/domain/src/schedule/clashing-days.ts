interface WeeklySchedule {
  readonly days: readonly string[];
  readonly termIds: readonly number[];
}

/** The weekdays of `schedule` that one of the others already uses in a term that they share. */
export function clashingDays(
  { days, termIds }: WeeklySchedule,
  others: readonly WeeklySchedule[],
): string[] {
  const rivals = others.filter(other => other.termIds.some(id => termIds.includes(id)));
  return days.filter(day => rivals.some(rival => rival.days.includes(day)));
}

/** True if these schedules can't be used in the same term. */
export function shareWeekday(schedules: readonly Pick<WeeklySchedule, 'days'>[]): boolean {
  const used = schedules.flatMap(({ days }) => [...new Set(days)]);
  return new Set(used).size < used.length;
}
