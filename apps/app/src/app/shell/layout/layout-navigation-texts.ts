/**
 * Holds the fixed texts of the navigation and those for a user without modules. `SWITCHED_SORLA`
 * ends in a space so that a name can follow.
 */
export const LayoutNavigationTexts = {
  MODULES: 'Modules',
  ACTIONS: 'Actions',
  PAGES: 'Pages',
  BREADCRUMBS: 'You are here',
  BETA: 'Beta',
  MORE: 'More',
  SEARCH: 'Search',
  EXPAND: 'Expand',
  COLLAPSE: 'Collapse',
  SWITCH_SORLA: 'Switch Sorla',
  SWITCHED_SORLA: 'Successfully switched to ',
  MY_TOOLS: 'My Tools',
  HELP_CENTER: 'Help Center',
  HELP_CENTER_DESCRIPTION: 'Open the help center',
  FEEDBACK: 'Feedback',
  FEEDBACK_DESCRIPTION: 'Send feedback to the Sorla team',
  ABOUT: 'About',
  ABOUT_DESCRIPTION: 'Learn more about Sorla',
  LOGOUT: 'Logout',
  LOGOUT_DESCRIPTION: 'Logout of Sorla',
} as const;

/**
 * `GREETING` and `SIGNED_IN` are beginnings that a name completes, hence the space at the end of
 * one and the missing full stop in the other.
 */
export const NoModulesTexts = {
  GREETING: 'Hi, ',
  SIGNED_IN: 'You are signed in to',
  NOTHING_YET: 'There is nothing for you to do here yet.',
} as const;
