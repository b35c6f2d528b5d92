/*
 * Holds the texts of the people page and of the question before invites are sent again. A text
 * that depends on data is a function, so the caller passes the count or the joined titles and
 * receives the finished sentence. The other texts are plain constants.
 */
import { pluralize } from '#ui/text/format-count.ts';

export const AdminPeopleMessages = {
  SEARCH: 'Search by name or ID',
  ADD_PEOPLE: 'Add people',
  ADD_PERSON: 'Add Person',
  ADD_MULTIPLE: 'Add Multiple People',
  EXPORT: 'Export list',
  EXPORT_ERROR: 'The list could not be exported',
  LOAD_ERROR: 'The figures could not be loaded',

  HOW_TO: 'How to use this page',
  HOW_TO_HINT: 'Choose people, pending invites or roles to narrow down the list and the export.',
  UNKNOWN: '--',

  DISTRICT: 'District School Select',
  DISTRICT_SUBTITLE: 'Filter by School',
  SELECT_SCHOOL: 'Select a school',
  ALL_SCHOOLS: 'The export and the invites cover all schools.',
  SCHOOLS_ERROR: 'The schools could not be loaded',

  ACTIVITY: 'Activity',
  ACTIVITY_SUBTITLE: '% of People that have logged in to Sorla',
  DAILY: 'Daily',
  WEEKLY: 'Weekly',
  MONTHLY: 'Monthly',

  PEOPLE: 'People',
  PEOPLE_SUBTITLE: 'Filter by People or Pending Invites',
  REGISTERED_TILE: 'People',
  PENDING_TILE: 'Pending invites',
  RESEND: 'Resend Invites',

  ROLES: 'Roles',
  ROLES_SUBTITLE: 'Filter by Role',
  ROLE: 'Role',
  UNREGISTERED: 'Unregistered',
  REGISTERED: 'Registered',
  TOTAL: 'Total',

  ACTIVE_SELECTIONS: 'Your active selections',
  NO_SELECTIONS: 'Nothing is selected: the list shows everybody.',
  NO_RESULTS: 'No results',
  // Expects the titles already joined into one text, such as "Teacher, Student".
  SEARCHED_ONLY: (selections: string) => `Only your active selections were searched: ${selections}`,
  SEARCH_EVERYBODY: 'Search everybody',
  NO_MORE_RESULTS: 'No more results',
  LAST_LOGIN: 'Last sign-in',
  EMAIL: 'Email',
} as const;

export const ResendInvitesMessages = {
  // Takes the number of people who will get an email, and `pluralize` picks the noun that fits it.
  QUESTION: (count: number) =>
    `${pluralize(count, 'person', 'people')} will receive the invite email with their PIN and a link to register.`,
  REGARDLESS_OF_FILTERS:
    'This is everybody who has not registered, not only the people in your filter.',
  // Only a count of exactly 1 gives the singular "Resend Invite Email". Both 0 and 5 give "Resend
  // Invite Emails".
  HEADING: (count: number) => `Resend Invite Email${count === 1 ? '' : 's'}`,
  PROCEED: 'Proceed',
  CANCEL: 'Cancel',
  ERROR: 'Something went wrong, please try again later',
} as const;
