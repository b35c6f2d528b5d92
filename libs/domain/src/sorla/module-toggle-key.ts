import type { ValueOf } from '../type/value-of.ts';

/** The modules that a Sorla can switch on: each names a field of its feature toggles. */
export const ModuleToggleKey = {
  TRACKING_ENABLED: 'trackingEnabled',
  CHECKIN_ENABLED: 'checkinEnabled',
  HALLPASS_ENABLED: 'hallPassEnabled',
  STUDENT_ID_ENABLED: 'studentIdEnabled',
  COMMUNITY_ENABLED: 'communityEnabled',
  PHOTO_GALLERY_ENABLED: 'photoGalleryEnabled',
  DM_ENABLED: 'directMessagingEnabled',
  FLEX_TIME_ENABLED: 'flexTimeEnabled',
} as const;
export type ModuleToggleKey = ValueOf<typeof ModuleToggleKey>;
