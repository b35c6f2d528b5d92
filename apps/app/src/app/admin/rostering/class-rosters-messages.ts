/**
 * Holds the fixed texts for choosing terms and grades; the checkbox group shows SELECTED directly
 * before a number.
 */
export const ClassRostersMessages = {
  TITLE: 'Sync Class Rosters',
  TERMS: 'Terms',
  GRADES: 'Grades',
  SELECT_ALL: 'Select all',
  SELECTED: 'Selected',
  NO_TERMS: 'Please verify and save your SIS settings',
  TERMS_FAILED: 'Failed to fetch terms, please check your SIS settings or try again later.',
  GRADES_FAILED: 'The grades could not be loaded',
  CANCEL: 'Cancel',
  SYNC: 'Sync',
} as const;
