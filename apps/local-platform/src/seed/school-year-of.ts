/** The year in which the day's school year began. School years begin in August. */
export function schoolYearOf(day: Date): number {
  return day.getFullYear() - (day.getMonth() < 7 ? 1 : 0);
}
