export const TimeRangeMessages = {
  START_TIME: 'Start Time',
  END_TIME: 'End Time',
  DELETE: 'Delete',
} as const;
