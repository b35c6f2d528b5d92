import type { SlTagColor } from '../tag/sl-tag-component.ts';

const COLORS: Readonly<Record<string, SlTagColor>> = {
  // FlexTime
  ABSENT: 'red',
  IN: 'green',
  TARDY: 'yellow',
  // Behaviours
  OVERDUE: 'red',
  COMPLETED: 'green',
  NOT_COMPLETED: 'yellow',
  // Past runs of scheduled reports
  SUCCESS: 'green',
  FAILED: 'red',
  // People
  REGISTERED: 'green',
  // Hall passes
  ACTIVE: 'green',
  SCHEDULED: 'blue',
  APPROVED: 'green',
  PENDING_APPROVAL: 'yellow',
  EXPIRED: 'yellow',
  OVERRIDDEN: 'yellow',
  DENIED: 'red',
  RESTRICTED: 'red',
};

/** Returns the color of a status in a report, which is given by its name or its text. */
export function statusTagColor(status: string): SlTagColor {
  return COLORS[status.toUpperCase().replaceAll(' ', '_')] ?? 'grey';
}
