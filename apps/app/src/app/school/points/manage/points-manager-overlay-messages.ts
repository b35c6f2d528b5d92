import { pluralize } from '#ui/text/format-count.ts';

export const PointsManagerOverlayMessages = {
  MANAGE: 'MANAGE POINTS',
  TEAMS: 'TEAMS',
  INDIVIDUALS: 'INDIVIDUALS',
  PEOPLE: 'People',
  CATEGORY: 'Category',
  SUBTITLE: 'Add or Remove points from teams or individuals.',
  SUBTITLE_ADD: 'How many points do you want to add?',
  SUBTITLE_REMOVE: 'How many points do you want to remove?',
  SELECT_CATEGORY: 'You must select a category',
  ADD: 'Add Points',
  REMOVE: 'Remove Points',
  SELECT_TEAM: 'Select a Team',
  POINTS: 'Points',
  REASON: 'Reason',
  BACK: 'Back',
  CHOOSE_PEOPLE: 'Choose people',
  REASON_HINT: 'The reason is shown in the points history.',
  TEAMS_ERROR: 'Could not load the teams',
  CATEGORIES_ERROR: 'Could not load the categories',
} as const;

export const PointsManagerOverlayNotices = {
  NO_TEAMS: 'No teams available to add/remove points, add teams and try again.',
  SELECT_TEAM_ADD: 'Select a team to add points to.',
  SELECT_TEAM_REMOVE: 'Select a team to remove points from.',
  SUCCESS_ADD: 'Success! Points added',
  SUCCESS_REMOVE: 'Success! Points removed',
  ERROR: 'An error occured, please try again.',
} as const;

export const PointsSelectorMessages = {
  TITLE: (isAdding: boolean, points: number) =>
    `${isAdding ? 'Add' : 'Remove'} ${pluralize(points, 'point', 'points')}`,
  DONE: (isAdding: boolean) => (isAdding ? 'given points' : 'charged'),
  SUCCESS: 'Success!',
  ADDED: 'Points Added',
  REMOVED: 'Points Removed',
} as const;
