/**
 * Holds the wording of the people search, including the fallback '--' and the 'today' that the row
 * formatting returns.
 */
export const SuperAdminPeopleMessages = {
  SEARCH: 'Search People',
  HINT: 'Use the searchbox above to search all users.',
  NO_RESULTS: 'No results',
  NO_MORE_RESULTS: 'No more results',
  UNKNOWN: '--',
  TODAY: 'today',

  MEMBER: 'Member Details',
  ROLE: 'Role',
  LAST_LOGIN: 'Last Login',
  SORLA: 'Sorla',
  ARCHIVE: 'Archive',
  // Marks an archived person's role: 'Teacher' becomes '(Archived) Teacher'.
  ARCHIVED_ROLE: (role: string) => `(Archived) ${role}`,

  ARCHIVE_QUESTION: 'Are you sure you want to archive this person?',
  ARCHIVED: 'person archived successfully',
  ARCHIVE_FAILED: 'Could not archive this person',
} as const;
