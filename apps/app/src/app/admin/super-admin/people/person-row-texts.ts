import { formatDistanceStrict } from 'date-fns';
import type { Date as CalendarDate } from '#generated/common';
import { SuperAdminPeopleMessages } from './super-admin-people-messages.ts';

const DAY = 24 * 60 * 60 * 1000;

/** Returns the capital letters in a role's name, or its first letter. */
export function roleInitial(roleName: string): string {
  if (/^Members?$/.test(roleName)) return 'Mem';
  const capitals = roleName
    .split('')
    .filter(letter => letter === letter.toUpperCase())
    .join('');
  return capitals || roleName.charAt(0).toUpperCase();
}

/** Counts days in UTC, like the backend. */
export function lastLoginFormat(date: CalendarDate | undefined, now = new Date()): string {
  if (!date) return SuperAdminPeopleMessages.UNKNOWN;
  const today = Date.UTC(now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate());
  const login = Date.UTC(date.year, date.month - 1, date.day);
  if (today - login < DAY) return SuperAdminPeopleMessages.TODAY;
  return formatDistanceStrict(login, today, { addSuffix: true });
}
