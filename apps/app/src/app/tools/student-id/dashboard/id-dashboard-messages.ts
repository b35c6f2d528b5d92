export const IdDashboardMessages = {
  STATUS_FILTER_ALL: 'All',
  STATUS_FILTER_NO_PHOTOS: 'No photo',
  STATUS_FILTER_ACTIVE: 'Active',
  STATUS_FILTER_INACTIVE: 'Inactive',
  STATUS_FILTER_TEMP_PHOTOS: 'Temp photo',
  STATUS_FILTER_PRINT_ID: 'Print ID',
  BUTTON_LABEL_EXPORT: 'Export list',
  BUTTON_LABEL_UPLOAD_PHOTOS: 'Upload photos',
  MENU_BUTTON_CHANGE_PHOTO: 'Change photo',
  MENU_BUTTON_UPLOAD_PHOTO: 'Upload photo',
  MENU_BUTTON_DOWNLOAD_PHOTO: 'Download photo',
  SELECT_LABEL_USER_LIST: 'User list',
  EMPTY_STATE_TITLE: 'No student IDs found',
  EMPTY_STATE_BODY: 'Try changing your search or filtering and try again',
  COL_PICTURE: '',
  COL_NAME: 'Name',
  COL_FIRST_NAME: 'First Name',
  COL_LAST_NAME: 'Last Name',
  COL_ID_NUMBER: 'ID Number',
  COL_GRADE: 'Grade',
  COL_ROLE: 'Role',
  COL_STATUS: 'Status',
  COL_VIEW_ID: 'View ID',
  COL_ACTIVE: 'Active',
  PHOTO_OF: 'Photo of',
  FETCH_ERROR: 'Failed to fetch student IDs',
  COUNTS_ERROR: 'Failed to count the IDs',
  UPDATE_ERROR: 'Error updating ID',
  PHOTO_ERROR: 'The photo could not be changed',
  DOWNLOAD_ERROR: 'Error downloading image',
  EXPORT_ERROR: 'The list could not be exported',
} as const;

/** What a press on a mark does, and what is said when it is done. */
export const IdMarkMessages = {
  active: {
    on: { succeeded: 'Successfully enabled ID' },
    off: { succeeded: 'Successfully disabled ID' },
  },
  tempPhoto: {
    on: { hint: 'Mark the photo as temporary', succeeded: 'Photo marked as temporary' },
    off: { hint: 'Accept the photo', succeeded: 'Photo accepted' },
  },
  printId: {
    on: { hint: 'Mark the ID for printing', succeeded: 'ID marked for printing' },
    off: { hint: 'Remove the mark for printing', succeeded: 'ID no longer marked for printing' },
  },
} as const;
