/*
 * Defines the columns of the people table, each reading from a PersonRow by key or through a
 * function. Both name columns link to the person's profile, and withoutLink yields a column for
 * places where that link is unwanted.
 */
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { profileLink } from '../people-route.ts';
import type { PersonRow } from '#app/shared/people-data/person-row.ts';
import { PeopleColumnMessages, PeopleDashboardMessages } from './people-dashboard-messages.ts';

const toProfile = ({ personHash }: PersonRow) => ({ route: profileLink(personHash) });

/**
 * The rest pattern makes a shallow copy, so the delete below leaves the shared entry in
 * PEOPLE_COLUMNS untouched.
 */
export function withoutLink({ ...column }: ColumnInfo<PersonRow>): ColumnInfo<PersonRow> {
  delete column.linkableFn;
  return column;
}

export const PEOPLE_COLUMNS: readonly ColumnInfo<PersonRow>[] = [
  {
    key: 'firstName',
    header: PeopleColumnMessages.COLUMN_FIRST_NAME_TITLE,
    isTitle: true,
    sort: true,
    tooltip: true,
    customWidth: 144,
    linkableFn: toProfile,
    pictureFn: ({ profileImageUrl }) => profileImageUrl,
  },
  {
    key: 'lastName',
    header: PeopleColumnMessages.COLUMN_LAST_NAME_TITLE,
    isTitle: true,
    sort: true,
    tooltip: true,
    customWidth: 124,
    linkableFn: toProfile,
  },
  { key: 'studentId', header: PeopleColumnMessages.COLUMN_ID_NUMBER_TITLE, customWidth: 96 },
  {
    key: 'grade',
    header: PeopleColumnMessages.COLUMN_GRADE_TITLE,
    customWidth: 64,
    priority: 'low',
    isSummary: true,
  },
  {
    key: 'badgeRoleName',
    header: PeopleColumnMessages.COLUMN_ROLE_TITLE,
    customWidth: 160,
    isSummary: true,
    pictureFn: ({ badgeIconUrl }) => badgeIconUrl,
  },
  {
    key: 'email',
    header: PeopleColumnMessages.COLUMN_EMAIL_TITLE,
    width: 'flex-medium',
    colorFn: () => 'var(--sl-text-muted)',
    tooltip: true,
  },
  {
    key: 'registered',
    header: PeopleColumnMessages.COLUMN_STATUS_TITLE,
    type: 'tag',
    customWidth: 112,
    priority: 'low',
    // Registration is checked first, so a registered person without an email still shows as
    // registered. The email only matters for the others, as it separates those who are merely
    // unregistered from those who have no address.
    accessorFn: ({ registered, email }) => {
      if (registered) return PeopleDashboardMessages.STATUS_REGISTERED;
      return email
        ? PeopleDashboardMessages.STATUS_UNREGISTERED
        : PeopleDashboardMessages.STATUS_NO_EMAIL;
    },
  },
];
