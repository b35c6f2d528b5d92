export const PlaceMessages = {
  UNKNOWN: 'No place has this name',
  UNKNOWN_SCHOOL: 'No place has this name. Try “Search for my city”.',
  FAILED: 'The search for places failed. Check your connection and type again.',
  ADDRESS: 'Address',
  ADDRESS_EMPTY: 'Type a street, a school or a city',
  STORED_ADDRESS: 'Saved address',
} as const;
