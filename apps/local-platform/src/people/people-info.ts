/*
 * Turns a list of people into statistics entries. For a group of people, count works out the
 * numbers, and filteredBy adds the search filter that selects the same group. The total comes last
 * and has no filter. The number in unregisteredCount comes from invitable instead of the
 * unregistered entry, so the two needn't agree.
 */
import { StatCategories } from '#domain/people-info/stat-categories.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { StreamFilterType } from '#generated/list_stream';
import { clock } from '../clock.ts';
import type { Person, School } from '../school.ts';
import { lastLogin } from '../session/last-login.ts';
import { invitable } from './invitations.ts';

const DAY = 24 * 60 * 60 * 1000;

/**
 * Returns the number of people, in total and by role, how many of them have registered, and how
 * many have signed in lately.
 */
export function peopleInfo(school: School, people: readonly Person[]) {
  function count(statTitle: string, counted: readonly Person[]) {
    const registered = counted.filter(({ isRegistered }) => isRegistered);
    // Somebody registered without a known sign-in adds no entry here, so they count in registered
    // but in none of the periods.
    const days = registered
      .flatMap(person => lastLogin(school, person) ?? [])
      .map(time => (+clock.now() - +time) / DAY);
    // The periods overlap: a sign-in 3 days ago gives 3, which counts as weekly and monthly but
    // not as daily. Exactly 24 hours gives 1 and is no longer daily.
    return {
      statTitle,
      statNumber: { case: 'statCount' as const, value: counted.length },
      registered: registered.length,
      daily: days.filter(day => day < 1).length,
      weekly: days.filter(day => day < 7).length,
      monthly: days.filter(day => day < 30).length,
    };
  }
  const filteredBy = (key: string, values: StreamFilterType['values']) => ({
    statSearchFilter: { keyValues: { [key]: { values } } },
  });
  // Only roles that occur among these people get an entry, in the order in which they first
  // appear.
  const roles = [...new Set(people.map(({ role }) => role))];
  const ofRole = (role: SorlaRoleType) => people.filter(person => person.role === role);
  const isRegistered = (wanted: boolean) => people.filter(one => one.isRegistered === wanted);

  return {
    primaryStatFilter: [
      {
        ...count(StatCategories.REGISTERED, isRegistered(true)),
        ...filteredBy('searchData.registered', { case: 'boolValue', value: true }),
      },
      {
        ...count(StatCategories.UNREGISTERED, isRegistered(false)),
        ...filteredBy('searchData.registered', { case: 'boolValue', value: false }),
      },
    ],
    secondaryStatFilter: [
      ...roles.map(role => ({
        ...count(roleFromType(role).name, ofRole(role)),
        ...filteredBy('searchData.roleType', { case: 'stringValue', value: role }),
        statColor: roleFromType(role).iconColor,
      })),
      count(StatCategories.TOTAL, people),
    ],
    /** The number of people who can receive another invitation. */
    unregisteredCount: invitable(school, people).length,
  };
}
