/** @public */
export function hasTimeOfDay(date: Date): boolean {
  return date.getHours() > 0 || date.getMinutes() > 0 || date.getSeconds() > 0;
}

/** Whether a deadline has passed. It passes when its minute begins; a missing one never passes. */
export function isInPast(date: Date | undefined, now = new Date()): boolean {
  return !!date && Math.floor(date.getTime() / 60_000) * 60_000 <= now.getTime();
}

/** All-day events that were written in another time zone can begin on the evening before. */
export function roundAfternoonToNextDay(date: Date): Date {
  if (date.getHours() < 12) return date;
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1);
}

/** "13:05:00", as periods and schedules carry it, becomes "1:05 pm". */
export function formatTimeOfDay(time: string): string {
  const [, hours, minutes] = /^(\d{1,2}):(\d\d)/.exec(time) ?? [];
  if (!hours || !minutes) return '';
  return `${+hours % 12 || 12}:${minutes} ${+hours < 12 ? 'am' : 'pm'}`;
}
