import { Permission } from '#domain/role/permission.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { withoutZeros } from '#domain/student-id/id-number-finder.ts';
import { StudentIdRights } from '#domain/student-id/student-id-rights.ts';
import { StudentIdManager } from '#generated/services/student_id_manager';
import { callerOf } from '../caller.ts';
import { exportFile } from '../lists/export-file.ts';
import type { ListSource } from '../lists/list-source.ts';
import { pageOf } from '../lists/page-of.ts';
import { byName } from '../people/find-people.ts';
import { displayNameOf } from '../people/person-view.ts';
import { visiblePeople } from '../people/visible-people.ts';
import { listRights } from '../membership-list/list-rights.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { idRow } from './id-view.ts';

const access = {
  getSorlaStudentIds: StudentIdRights.LIST,
  getStudentIdStatusCounts: StudentIdRights.LIST,
  exportStudentIdList: StudentIdRights.LIST,
  getPersonIdentityList: [Permission.ADMINISTER_STUDENT_ID],
} as const;

type Row = ReturnType<typeof idRow>;

const STATUSES = {
  active: (row: Row) => row.active,
  inactive: (row: Row) => !row.active,
  noPhoto: (row: Row) => !row.fileName,
  tempPhoto: (row: Row) => row.tempPhoto,
  printId: (row: Row) => row.printId,
};
const BY_NAME = { field: 'lastName', direction: 'asc' };

/** Returns the people with an ID whom the caller may see. */
export const idHolders = (school: School, caller: Person): Person[] =>
  visiblePeople(school, caller).filter(({ role, isArchived }) => role !== 'KIOSK' && !isArchived);

/** Parents have a card as well, but the office doesn't manage it. */
const listedHolders = (school: School, caller: Person): Person[] =>
  idHolders(school, caller)
    .filter(({ role }) => role !== 'PARENT')
    .sort(byName);

export const idListCalls = platformService(StudentIdManager, access, school => {
  const seesNumbers = (caller: Person) =>
    !getSetting(school, 'HIDE_ID_NUM') ||
    hasPermission(school, caller, Permission.ADMINISTER_STUDENT_ID);

  const source: ListSource<Row> = {
    find(caller) {
      const listIds = listIdsByMember(school, caller);
      // Removed before filtering and sorting, which could otherwise reveal the numbers.
      const hidden = !seesNumbers(caller) && { studentIdNumber: '' };
      return listedHolders(school, caller).map(person => ({
        ...idRow(school, person),
        ...hidden,
        role: person.role,
        userList: listIds.get(person.hash) ?? [],
      }));
    },
    idOf: ({ personHash }) => personHash,
    rules: Object.fromEntries(
      Object.entries(STATUSES).map(([name, holds]) => [
        `${name}Status`,
        (row: Row, isWanted: unknown) => !isWanted || holds(row),
      ]),
    ),
  };

  return {
    getSorlaStudentIds(request, context) {
      const { items, total } = pageOf(source, callerOf(context), request);
      return { items, totalSize: total };
    },

    getStudentIdStatusCounts(_, context) {
      const rows = listedHolders(school, callerOf(context)).map(person => idRow(school, person));
      return Object.fromEntries(
        Object.entries(STATUSES).map(([name, holds]) => [name, rows.filter(holds).length]),
      );
    },

    exportStudentIdList({ filter }, context) {
      const caller = callerOf(context);
      const { items } = pageOf(source, caller, { filter, offset: 0, limit: 0, orderBy: BY_NAME });
      const columns = EXPORT_COLUMNS.filter(([name]) => name !== ID_NUMBER || seesNumbers(caller));
      return exportFile('student-ids.csv', [
        columns.map(([name]) => name),
        ...items.map(({ item }) => columns.map(([, cell]) => cell(item))),
      ]);
    },

    getPersonIdentityList(_, context) {
      const holders = idHolders(school, callerOf(context));
      const rows = holders.map(person => ({
        personHash: person.hash,
        email: person.email,
        name: displayNameOf(person),
        studentId: person.studentId,
      }));
      return { rows: [...rows, ...similarNumbers(school, holders)] };
    },
  };
});

/**
 * Returns the numbers of people who have left or whom the caller doesn't see, if they differ only by
 * zeros from those of the holders. Otherwise, a holder could get the photo of such a person.
 */
function similarNumbers({ people }: School, holders: readonly Person[]) {
  const numbers = new Set(holders.map(one => one.studentId));
  const similar = new Set(holders.map(one => withoutZeros(one.studentId)));
  return [...people.values()]
    .filter(one => !numbers.has(one.studentId) && similar.has(withoutZeros(one.studentId)))
    .map(({ studentId }) => ({ studentId }));
}

const ID_NUMBER = 'ID Number';
const yesOrNo = (isSo: boolean) => (isSo ? 'Yes' : 'No');
const EXPORT_COLUMNS: readonly (readonly [string, (row: Row) => string])[] = [
  ['First Name', row => row.firstName],
  ['Last Name', row => row.lastName],
  [ID_NUMBER, row => row.studentIdNumber],
  ['Grade', row => row.grade],
  ['Role', row => roleFromType(row.roleType).name],
  ['Photo', row => yesOrNo(!!row.fileName)],
  ['Temp photo', row => yesOrNo(row.tempPhoto)],
  ['Print ID', row => yesOrNo(row.printId)],
  ['Active', row => yesOrNo(row.active)],
];

function listIdsByMember(school: School, caller: Person): Map<string, number[]> {
  const ids = new Map<string, number[]>();
  const { maySeeUserList } = listRights(school, caller);
  for (const { id, memberHashes } of userLists(school).filter(maySeeUserList)) {
    for (const hash of memberHashes) ids.set(hash, [...(ids.get(hash) ?? []), id]);
  }
  return ids;
}
