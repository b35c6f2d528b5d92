import { ReportColumn } from '#domain/report/report-column.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
import type { CheckinPerson } from '#generated/checkin';
import type { PersonViewMinimal } from '#generated/person';
import type { PointsHistoryItemPerson } from '#generated/points';
import type { HpsPersonInfo, PbisPersonInfo, ReportPerson } from '#generated/stats_report';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { ReportColumnMessages } from './report-messages.ts';

type RowPerson =
  | CheckinPerson
  | PersonViewMinimal
  | HpsPersonInfo
  | PbisPersonInfo
  | PointsHistoryItemPerson
  | ReportPerson
  | undefined;

/**
 * The columns about a row's person. They support every message that describes a person; pick the
 * ones you need.
 */
export function personColumns<Row>(personOf: (row: Row) => RowPerson) {
  const of = (row: Row) => describe(personOf(row));
  return {
    name: {
      key: ReportColumn.NAME,
      header: ReportColumnMessages.NAME,
      width: 'flex-medium',
      sort: true,
      isTitle: true,
      tooltip: true,
      accessorFn: row => of(row).name,
      pictureFn: row => of(row).picture,
    },
    studentId: {
      key: ReportColumn.STUDENT_ID,
      header: ReportColumnMessages.STUDENT_ID,
      width: 'small',
      sort: true,
      accessorFn: row => personOf(row)?.studentId,
    },
    role: {
      key: ReportColumn.ROLE,
      header: ReportColumnMessages.ROLE,
      type: 'role',
      customWidth: 54,
      priority: 'low',
      accessorFn: row => of(row).role,
      badgeFn: row => of(row).badge,
    },
    grade: {
      key: ReportColumn.GRADE,
      header: ReportColumnMessages.GRADE,
      customWidth: 76,
      sort: true,
      accessorFn: row => personOf(row)?.grade,
    },
  } satisfies Record<string, ColumnInfo<Row>>;
}

/** All of these columns. If the table has too little room, only the name stays. */
export const compactPersonColumns = <Row>(personOf: (row: Row) => RowPerson): ColumnInfo<Row>[] =>
  Object.values<ColumnInfo<Row>>(personColumns(personOf)).map(column =>
    column.isTitle ? column : { ...column, priority: 'low' },
  );

/** A sortable column with a number. Zero is shown as "0". */
export function countColumn<Row>(
  key: string,
  header: string,
  accessorFn: (row: Row) => number | undefined,
): ColumnInfo<Row> {
  return { key, header, accessorFn, type: 'number', width: 'small', sort: true, defaultValue: '0' };
}

function describe(
  person: RowPerson,
): Partial<Record<'name' | 'picture' | 'role' | 'badge', string>> {
  if (!person) return {};
  if ('displayName' in person) {
    const { displayName, badgeRoleName, badgeIconUrl } = person;
    return {
      name: displayName,
      ...('profileImageUrl' in person && { picture: person.profileImageUrl }),
      role: badgeRoleName,
      badge: badgeIconUrl,
    };
  }
  const name = person.name || `${person.firstName} ${person.lastName}`.trim();
  if ('role' in person) return { name, role: person.role, badge: person.badgeIconUrl };
  const roleType = 'roleType' in person ? person.roleType : person.badgeRoleName;
  if (!isEnumValue(SorlaRoleType, roleType)) return { name };
  const role = roleFromType(roleType);
  return { name, role: role.name, badge: role.iconUrl };
}
