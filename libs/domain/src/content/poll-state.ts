import type { ShortPollCardView } from '#generated/content_view';
import type { PollLayout } from '#generated/poll';

/** Whether somebody has closed the poll or its time is over. */
export function isPollClosed({
  closeTimestamp,
  pollClosed,
}: Pick<ShortPollCardView, 'closeTimestamp' | 'pollClosed'>): boolean {
  return pollClosed || (closeTimestamp > 0 && closeTimestamp <= Date.now());
}

export function pollLayoutName(layout: PollLayout): string {
  return ['list', 'grid'][layout] ?? 'unknown';
}
