/**
 * Keeps the wording of the admin people page and of the question asked before invitations are sent
 * again, where two texts are built from a count.
 */
export const AdminPeopleMessages = {
  TITLE: 'People',
  SEARCH: 'Search by name or ID',
  ADD_PERSON: 'Add person',
  EXPORT: 'Export list',
  EXPORT_ERROR: 'The list could not be exported',
  LOAD_ERROR: 'The figures could not be loaded',
  TRY_AGAIN: 'Try again',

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
  LAST_LOGIN: 'Last sign-in',
  EMAIL: 'Email',
} as const;

export const ResendInvitesMessages = {
  // Only exactly 1 takes the singular: 1 gives "1 person", while 0 gives "0 people" and 2 gives "2
  // people".
  QUESTION: (count: number) =>
    `${count} ${count === 1 ? 'person' : 'people'} will receive the invite email with their PIN and a link to register.`,
  // Ends in "Email" for 1 and in "Emails" for 0 or 2.
  HEADING: (count: number) => `Resend Invite Email${count === 1 ? '' : 's'}`,
  PROCEED: 'Proceed',
  CANCEL: 'Cancel',
  SUCCESS: 'Success!',
  ERROR: 'Something went wrong, please try again later',
} as const;
