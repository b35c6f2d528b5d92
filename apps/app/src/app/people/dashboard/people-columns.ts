/*
 * Lists the columns of the people table, each tied to a field of PersonRow by its key. Where the
 * field alone isn't enough, a function derives a picture or a label from the row.
 */
import type { ColumnInfo } from '#ui/report';
import type { PersonRow } from '../search/index.ts';
import { PeopleColumnMessages, PeopleDashboardMessages } from './people-dashboard-messages.ts';

export const PEOPLE_COLUMNS: readonly ColumnInfo<PersonRow>[] = [
  {
    key: 'firstName',
    header: PeopleColumnMessages.COLUMN_FIRST_NAME_TITLE,
    isTitle: true,
    sort: true,
    tooltip: true,
    customWidth: 152,
    // Takes the picture from another field of the same row, while the key still names the text.
    pictureFn: ({ profileImageUrl }) => profileImageUrl,
  },
  {
    key: 'lastName',
    header: PeopleColumnMessages.COLUMN_LAST_NAME_TITLE,
    isTitle: true,
    sort: true,
    tooltip: true,
    customWidth: 128,
  },
  { key: 'studentId', header: PeopleColumnMessages.COLUMN_ID_NUMBER_TITLE, customWidth: 104 },
  {
    key: 'grade',
    header: PeopleColumnMessages.COLUMN_GRADE_TITLE,
    customWidth: 72,
    isSummary: true,
  },
  {
    key: 'badgeRoleName',
    header: PeopleColumnMessages.COLUMN_ROLE_TITLE,
    customWidth: 160,
    isSummary: true,
    // This picture is the badge's icon, not the person's own image.
    pictureFn: ({ badgeIconUrl }) => badgeIconUrl,
  },
  {
    key: 'email',
    header: PeopleColumnMessages.COLUMN_EMAIL_TITLE,
    width: 'flex-large',
    tooltip: true,
  },
  {
    key: 'registered',
    header: PeopleColumnMessages.COLUMN_STATUS_TITLE,
    type: 'tag',
    customWidth: 112,
    // Replaces the boolean by a word for the tag: true gives STATUS_REGISTERED, false
    // STATUS_INVITED.
    accessorFn: ({ registered }) =>
      registered
        ? PeopleDashboardMessages.STATUS_REGISTERED
        : PeopleDashboardMessages.STATUS_INVITED,
  },
];
