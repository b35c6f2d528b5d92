/**
 * Holds the texts for assigning behaviors and the look of the three tabs. The keys of
 * BEHAVIOR_TABS are the values of the assignment's type, which the assigner action uses to pick a
 * tab's entry.
 */
export const BehaviorAssignMessages = {
  TITLE: 'Assign Behavior',
  NOTE: 'Note (optional)',
  DUE_DATE: 'Due date',
  ASSIGN: 'Assign',
  DONE: 'assigned',
  IMPORT_NEXT: 'Choose a file',
  // Capitalizes only the first letter: 'praise' gives 'Praise successfully assigned!'.
  SUCCEEDED: (category: string) =>
    `${category.charAt(0).toUpperCase()}${category.slice(1)} successfully assigned!`,
  FAILED: (category: string) => `Error assigning ${category}`,
} as const;

/**
 * A new assignment type needs an entry here, since the assigner action spreads BEHAVIOR_TABS[type]
 * into its tab.
 */
export const BEHAVIOR_TABS = {
  praise: {
    title: 'Praise',
    icon: 'sl-behavior-praise',
    color: 'behavior-praise',
    carouselTitle: 'Select a behavior',
    filterInfo: {
      filterEmptyHeading: 'No Praises found',
      filterEmptyMsg: 'Active Praises will appear here',
    },
  },
  guidance: {
    title: 'Guidance',
    icon: 'sl-behavior-guidance',
    color: 'behavior-consequence',
    carouselTitle: 'Select a behavior',
    filterInfo: {
      filterEmptyHeading: 'No Guidances found',
      filterEmptyMsg: 'Active Guidances will appear here',
    },
  },
  consequence: {
    title: 'Consequence',
    icon: 'sl-behavior-menu',
    color: 'behavior-praise',
    carouselTitle: 'Select a consequence',
    filterInfo: {
      filterEmptyHeading: 'No Consequences found',
      filterEmptyMsg: 'Active Consequences will appear here',
    },
  },
} as const;
