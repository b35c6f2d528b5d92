export const FlexTimeActivitiesMessages = {
  FETCH_FAILED: 'Failed to fetch all flex time activities',
  CREATE_FAILED: 'Failed to create new flex time activity',
  UPDATE_FAILED: 'Failed to update flex time activity',
  DELETE_FAILED: 'Failed to delete flex time activity',
  OTHER_SCHOOLS: 'Students of other schools are registered, so only the district can delete this',
  OTHER_SCHOOLS_TIME:
    'Students of other schools are registered, so only the district can change the date and time',
} as const;
