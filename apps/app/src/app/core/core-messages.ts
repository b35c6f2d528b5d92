export const CoreMessages = {
  PAGE_NOT_LOADED:
    'This page could not be loaded. Sorla may have been updated, or there is no connection.',
  PARTS_NOT_LOADED: 'Parts of Sorla, such as notifications, could not be loaded.',
  START_FAILED: 'Sorla could not start. Please check your connection.',
  IN_OTHER_TAB: 'Another tab is still sending this. If it does not finish, close that tab.',
  NO_ROOM_FOR_DRAFTS: 'This device has no room for drafts. They are lost when you close this page.',
} as const;
