/** The titles and descriptions of the flex time manager's pages. */
export const FtmMessages = {
  PAGE_TITLE_DASHBOARD: ['Dashboard', 'View and manage flex time activities'],
  PAGE_TITLE_REPORTS: ['Reports', ''],
  PAGE_TITLE_PERIODS: ['Periods', 'View and manage flex time periods'],
  PAGE_TITLE_ACTIVITIES: ['Activities', ''],
  PAGE_TITLE_ACTIVITY_TEMPLATES: ['Activity Template', ''],
  PAGE_TITLE_RESTRICTIONS: ['Restrictions', 'Manage flex time restrictions'],
  PAGE_TITLE_SETTINGS: ['Settings', 'Manage flex time settings'],
} as const;
