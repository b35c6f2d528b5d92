import { formatDistanceStrict } from 'date-fns';
import { toDate, toDateUtc } from '#domain/date/proto-date-converters.ts';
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

const startOfDayUtc = ({ year, month, day }: ReturnType<typeof toDate>): number =>
  Date.UTC(year, month - 1, day);

/**
 * The backend sends the day in UTC. In the evening that may already be tomorrow, while a login of
 * this morning still counts as today.
 */
export function lastLoginFormat(date: CalendarDate | undefined, now = new Date()): string {
  if (!date) return SuperAdminPeopleMessages.UNKNOWN;
  const today = Math.min(startOfDayUtc(toDate(now)), startOfDayUtc(toDateUtc(now)));
  const login = startOfDayUtc(date);
  if (today - login < DAY) return SuperAdminPeopleMessages.TODAY;
  return formatDistanceStrict(login, today, { addSuffix: true });
}
