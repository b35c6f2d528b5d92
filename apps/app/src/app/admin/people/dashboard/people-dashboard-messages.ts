/*
 * Holds the wording of the people dashboard: fixed labels, column titles and the sentences that
 * report on an action. The first two objects contain plain strings, while the third also has
 * functions that build a sentence from counts or names. The dashboard service passes names to it
 * as "first last", and decides itself which sentence applies.
 */
import { formatCount, pluralize } from '#ui/text/format-count.ts';
import { MOST_NAMES, joinLabels } from '#ui/text/join-labels.ts';

export const PeopleDashboardMessages = {
  SEARCH_NAME_LABEL: 'Search by name or ID',
  FILTER_ROLE_LABEL: 'Role',
  FILTER_ROLE_PLACEHOLDER: 'Role',
  FILTER_GRADE_LABEL: 'Grade',
  FILTER_GRADE_PLACEHOLDER: 'Grade',
  FILTER_USER_LIST_PLACEHOLDER: 'User list',
  FILTER_STATUS_LABEL: 'Registration',
  FILTER_STATUS_ALL_LABEL: 'All people',
  FILTER_STATUS_REGISTERED_LABEL: 'Registered',
  FILTER_STATUS_UNREGISTERED_LABEL: 'Unregistered',
  BUTTON_ADD_PERSON_LABEL: 'Add person',
  BUTTON_IMPORT_LIST_LABEL: 'Import list',
  BUTTON_ARCHIVE_LABEL: 'Archive',
  BUTTON_ADD_TO_LIST_LABEL: 'Add to list',
  BUTTON_SEND_INVITE_LABEL: 'Send invite',
  BUTTON_EXPORT_LIST_LABEL: 'Export list',
  EMPTY_STATE_TITLE: 'People not found',
  EMPTY_STATE_SUBTITLE: 'Try clearing your filters',
  FETCH_ERROR: 'Failed to fetch people',
  STATS_ERROR: 'Failed to fetch stats',
  EXPORT_ERROR: 'Failed to export data',
  STATUS_REGISTERED: 'Registered',
  STATUS_UNREGISTERED: 'Unregistered',
  STATUS_NO_EMAIL: 'No email',
} as const;

export const PeopleColumnMessages = {
  COLUMN_FIRST_NAME_TITLE: 'First Name',
  COLUMN_LAST_NAME_TITLE: 'Last Name',
  COLUMN_ID_NUMBER_TITLE: 'ID Number',
  COLUMN_GRADE_TITLE: 'Grade',
  COLUMN_ROLE_TITLE: 'Role',
  COLUMN_EMAIL_TITLE: 'Email',
  COLUMN_STATUS_TITLE: 'Status',
  COLUMN_PROFILE_TITLE: 'Profile',
  COLUMN_EDIT_TITLE: 'Edit',
} as const;

export const PeopleSelectionMessages = {
  // "added to" suits one person as well as many, so only the noun depends on the count.
  ADDED_TO_LIST: (count: number, list: string) =>
    `${pluralize(count, 'person', 'people')} added to ${list}`,
  NOT_ADDED_TO_LIST: (count: number, list: string) =>
    `${pluralize(count, 'person', 'people')} could not be added to ${list}`,
  ADD_TO_LIST_ERROR: 'Nobody was added to the list',
  ARCHIVE_ERROR: 'Nobody was archived.',
  // The dashboard service uses this only after it has found at least one refused person, so the
  // list of names isn't empty there.
  MAY_NOT_ARCHIVE: (names: readonly string[]) =>
    `Nobody was archived. You may not archive ${joinLabels(names, MOST_NAMES)}.`,
  // Meant for a non-empty list too: the service throws the original error instead if nobody is
  // gone.
  GONE: (names: readonly string[]) => `${joinLabels(names, MOST_NAMES)} can no longer be found.`,
  INVITED: (count: number) => `${pluralize(count, 'invite', 'invites')} sent`,
  NOBODY_TO_INVITE:
    'Nobody was invited: they have registered, have no email address, or are inactive.',
  // If an answer was lost, nobody knows whether the invite was sent.
  NOT_INVITED: (failed: number, count: number) =>
    `${formatCount(failed)} of ${formatCount(count)} invites may not have been sent. ${failed === 1 ? 'This person is' : 'These people are'} still selected.`,
  // Verb and explanation follow `refused`, not `count`: 1 and 5 give "1 of 5 invites was not sent:
  // this person has registered, or is inactive."
  INVITES_REFUSED: (refused: number, count: number) =>
    `${formatCount(refused)} of ${formatCount(count)} invites ${refused === 1 ? 'was not sent: this person has registered, or is inactive' : 'were not sent: these people have registered, or are inactive'}.`,
  INVITE_ERROR: 'The invites could not be sent. Please try again.',
} as const;
