import { formatCount } from './format-count.ts';

/** The number of people's names that a message lists before "and … more". */
export const MOST_NAMES = 10;

/** Returns a text such as "A, B, and 2 more". */
export function joinLabels(labels: readonly string[], limit = labels.length): string {
  const more = labels.length - limit;
  const shown = labels.slice(0, limit).join(', ');
  return more > 0 ? `${shown}, and ${formatCount(more)} more` : shown;
}
