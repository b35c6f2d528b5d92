import { CheckinRights } from '#domain/checkin/checkin-rules.ts';
import { plain } from '#domain/name-search/plain.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { idNumberFinder, withoutZeros } from '#domain/student-id/id-number-finder.ts';
import { PeopleCollection } from '#generated/services/people_collection';
import type { GetPeopleForSelectorRequest } from '#generated/people_collection';
import { admit, callerOf } from '../caller.ts';
import { managesSomeEvent } from '../events/manages-some-event.ts';
import { managesGroupMembers } from '../groups/group-access.ts';
import { exportFile } from '../lists/export-file.ts';
import { pageOf } from '../lists/page-of.ts';
import { isStaff, mayMessage } from '../messaging/may-message.ts';
import { canGrantHallPass } from '../hall-pass/pass-rights.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { byName, findPeople, isFoundByName } from './find-people.ts';
import { personFields } from './person-view.ts';
import { isVisibleTo, servesAllSchools } from './visible-people.ts';

const people = [Permission.SORLA_PEOPLE_MANAGE, Permission.USER_LIST_VIEW] as const;
const access = {
  getPeopleByRoles: 'signed in',
  getPerson: 'signed in',
  searchPeopleCollection: 'signed in',
  getPersonByStudentId: [...people, Permission.KIOSK_MANAGE],
  getPeopleForSelector: 'signed in',
  exportPeopleForSelector: people,
  getPeopleFromFile: people,
} as const;

/**
 * Students and parents can have these permissions too, through a list of managers. They choose
 * people by name. `HALL_PASS_CREATE` isn't among them, since a setting gives it to all students.
 */
const CHOOSES_PEOPLE = [
  Permission.PBIS_CREATE,
  Permission.CONSEQUENCE_CREATE,
  Permission.HALL_PASS_MANAGE,
  Permission.FLEX_TIME_MANAGE,
  Permission.ADMINISTER_STUDENT_ID,
  ...CheckinRights.CHECK_PEOPLE_IN,
  ...PointsRights.ALLOCATE,
  ...PointsRights.REWARDS,
] as const;

/** The maximum number of results. Users who need more type more of the name. */
const MOST_FOUND = 50;

/** The number of people who are returned if the request sets no limit. */
const PAGE_SIZE = 100;

const HEADS = ['First name', 'Last name', 'ID number', 'Grade', 'Role', 'Email', 'Registered'];

/**
 * Whether the caller receives ID numbers and grades. Only staff do, and only those of their own
 * school. People who manage scheduled reports are included, because reports contain these too.
 */
const seesRecords = (school: School, caller: Person) =>
  hasPermission(school, caller, ...people, Permission.SCHEDULED_REPORTS_MANAGE);

const NO_RECORD = { studentId: '', grade: '', email: '' };

const recordFor = (school: School, caller: Person, person: Person) => ({
  ...personFields(person),
  roleType: person.role,
  email: person.email,
  dmEnabled: mayMessage(school, caller, person),
});

function detailsFor(school: School, caller: Person) {
  const showsRecord = seesRecords(school, caller) ? isVisibleTo(school, caller) : () => false;
  return (person: Person) => ({
    ...recordFor(school, caller, person),
    ...(!showsRecord(person) && NO_RECORD),
  });
}

const listEntry = (person: Person) => ({
  ...personFields(person),
  role: roleFromType(person.role).name,
  email: person.email,
  registered: person.isRegistered,
});

export const peopleCollection = platformService(PeopleCollection, access, school => {
  const pageFor = (
    caller: Person,
    request: Partial<GetPeopleForSelectorRequest>,
    hasRecords = true,
  ) =>
    pageOf(
      {
        find: () =>
          findPeople(school, caller, request)
            .filter(one => hasRecords || isFoundByName(one, plain(request.keywords ?? '')))
            .sort(byName),
        idOf: ({ hash }) => hash,
      },
      caller,
      { offset: request.offset ?? 0, limit: request.limit ?? 0, orderBy: request.orderBy },
    );

  return {
    /**
     * Includes the district's owners and managers, because every school needs their names. Students
     * and parents receive only staff.
     */
    getPeopleByRoles({ role, canGrantHallPass: onlyApprovers }, context) {
      const caller = callerOf(context);
      const isVisible = isVisibleTo(school, caller);
      const hasRecords = seesRecords(school, caller);
      const found = [...school.people.values()]
        .filter(one => !one.isArchived && role.includes(one.role))
        .filter(one => hasRecords || isStaff(one))
        .filter(one => isVisible(one) || servesAllSchools(one))
        .filter(one => !onlyApprovers || canGrantHallPass(school, one));
      return { person: found.map(detailsFor(school, caller)) };
    },

    getPerson({ hash }, context) {
      const found = hash.flatMap(one => school.people.get(one) ?? []);
      return { person: found.map(detailsFor(school, callerOf(context))) };
    },

    // eslint-disable-next-line @typescript-eslint/require-await -- what answers in pieces has to be async
    async *searchPeopleCollection({ filter }, context) {
      const caller = callerOf(context);
      const found = findPeople(school, caller, { keywords: filter })
        .filter(person => seesRecords(school, caller) || isFoundByName(person, plain(filter)))
        .slice(0, MOST_FOUND);
      for (const person of found) yield { person: detailsFor(school, caller)(person) };
    },

    /** The only call that gives kiosks a record. */
    getPersonByStudentId({ studentId }, context) {
      const caller = callerOf(context);
      const members = findPeople(school, caller, {});
      const holder = members.find(one => studentId && one.studentId === studentId);
      return holder ? { person: recordFor(school, caller, holder) } : {};
    },

    getPeopleForSelector(request, context) {
      const caller = callerOf(context);
      const hasRecords = seesRecords(school, caller);
      // People who manage a group or an event choose people by name, too.
      const runsSomething = managesGroupMembers(school, caller) || managesSomeEvent(school, caller);
      if (!hasRecords && !runsSomething) admit(context, CHOOSES_PEOPLE);
      const limit = request.limit || PAGE_SIZE;
      const { items, total } = pageFor(caller, { ...request, limit }, hasRecords);
      const hidden = hasRecords ? {} : NO_RECORD;
      return {
        people: items.map(({ item }) => ({ ...listEntry(item), ...hidden })),
        totalSize: total,
      };
    },

    exportPeopleForSelector(request, context) {
      const { items } = pageFor(callerOf(context), { ...request, offset: 0, limit: 0 });
      const rows = items.map(({ item }) => [
        item.firstName,
        item.lastName,
        item.studentId,
        item.grade,
        roleFromType(item.role).name,
        item.email,
        item.isRegistered ? 'Yes' : 'No',
      ]);
      return exportFile('people.csv', [HEADS, ...rows]);
    },

    /**
     * Each row is matched by its ID number. Without one it is matched by its address, and without
     * both by its name. Somebody who has left is returned, last, if nobody else is meant.
     */
    getPeopleFromFile({ person: rows, userLists, grades, roles, groups }, context) {
      const lists = userLists.map(Number);
      const filters = { grades, roles, groups, lists, includeArchived: true };
      const among = findPeople(school, callerOf(context), filters);
      const findByNumber = idNumberFinder(school.people.values());
      const found = rows.flatMap(({ studentId, email, firstName, lastName }) => {
        const name = plain(`${firstName} ${lastName}`);
        const number = withoutZeros(studentId);
        const [holder, another] = findByNumber(studentId);
        const matches = among.filter(one => {
          if (holder) return one === holder && !another;
          if (studentId) return one.isArchived && withoutZeros(one.studentId) === number;
          if (email) return one.email === email.trim().toLowerCase();
          return !!name && plain(`${one.firstName} ${one.lastName}`) === name;
        });
        const present = matches.filter(one => !one.isArchived);
        return present.length ? present : matches;
      });
      const people = [...new Set(found)];
      return {
        people: [
          ...people.filter(one => !one.isArchived),
          ...people.filter(one => one.isArchived),
        ].map(listEntry),
      };
    },
  };
});
