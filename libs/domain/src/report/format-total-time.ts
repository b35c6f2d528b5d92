/** A sum of durations in hours and minutes: "2h 52m", "52m", and "40s" below a minute. */
export function formatTotalTime(seconds: number): string {
  if (seconds > 0 && seconds < 60) return `${seconds}s`;
  const minutes = Math.round(seconds / 60);
  if (minutes < 60) return `${minutes}m`;
  const hours = `${Math.floor(minutes / 60)}h`;
  return minutes % 60 ? `${hours} ${minutes % 60}m` : hours;
}

/** One duration in minutes and seconds: "13m 05s". */
export const formatDuration = (seconds: number): string =>
  `${Math.floor(seconds / 60)}m ${String(seconds % 60).padStart(2, '0')}s`;
