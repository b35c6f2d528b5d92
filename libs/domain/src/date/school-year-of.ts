const AUGUST = 7;

/** The year in which the day's school year began. */
export function schoolYearOf(day: Date): number {
  return day.getFullYear() - (day.getMonth() < AUGUST ? 1 : 0);
}

export const startOfSchoolYear = (day: Date): Date => new Date(schoolYearOf(day), AUGUST, 1);
