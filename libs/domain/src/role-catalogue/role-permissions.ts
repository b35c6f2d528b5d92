import { Permission } from '../role/permission.ts';
import type { SorlaRoleType } from '../role/sorla-role-type.ts';

/** The roles in the order of the columns below. */
const roles: readonly SorlaRoleType[] = [
  'SUPERADMIN',
  'DISTRICT_MANAGER',
  'DISTRICT_LEADER',
  'SCHOOL_MANAGER',
  'OWNER',
  'MANAGER',
  'TEACHER',
  'STAFF',
  'STUDENT_LEADER',
  'STUDENT',
  'PARENT',
  'ATTENDEE',
  'READ_ONLY',
  'KIOSK',
];

/** Which role may do what. */
// prettier-ignore
const table: Record<keyof typeof Permission, string> = {
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  ACCOUNT_DISPLAYNAME_CHANGE:               ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  ACCOUNT_PROFILE_CHANGE:                   ' x  x  x  x  x  x  x  x  x  x  x  x  x  -',
  VIEW_PROFILE:                             ' x  x  -  x  x  x  x  x  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  ADMIN_TOOLS:                              ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  TEACHER_TOOLS:                            ' x  x  -  -  x  x  x  x  -  -  -  -  -  -',
  STUDENT_TOOLS:                            ' -  -  -  -  -  -  -  -  x  x  -  -  x  -',
  VIEW_SORLA_DASHBOARD:                     ' x  x  -  -  -  -  -  -  -  -  -  -  -  -',
  VIEW_STUDENT_ID_DASHBOARD:                ' -  -  -  -  -  -  x  x  -  -  -  -  -  -',
  KIOSK_MANAGE:                             ' -  -  -  -  -  -  -  -  -  -  -  -  -  x',
  SUPERADMIN:                               ' x  -  -  -  -  -  -  -  -  -  -  -  -  -',
  IS_PARENT:                                ' -  -  -  -  -  -  -  -  -  -  x  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  SORLA_ACCOUNT_MANAGE:                     ' x  x  -  -  x  -  -  -  -  -  -  -  -  -',
  SORLA_MANAGE:                             ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  SORLA_PEOPLE_MANAGE:                      ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  SORLA_PROFILE_EDIT:                       ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  SORLA_PROGRAMS_MANAGE:                    ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  SORLA_POLLS_MANAGE:                       ' x  x  x  x  x  x  -  -  -  -  -  -  -  -',
  SORLA_FILE_CREATE:                        ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  SORLA_BLOCKORDER_UPLOAD:                  ' x  x  -  -  x  -  -  -  -  -  -  -  -  -',
  SORLA_CONTENT_MAIN_FEED:                  ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  SORLA_CONTENT_PIN:                        ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  SORLA_CONTENT_UPDATE_OTHERS:              ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  PEOPLE_DELETE:                            ' -  -  -  -  -  -  -  -  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  CONTENT_ANNOUNCEMENT_CREATE:              ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  CONTENT_ANY_GET_DELETED:                  ' x  x  -  x  x  x  x  -  -  -  -  -  -  -',
  CONTENT_COMMENTS_VIEW:                    ' x  x  x  x  x  x  x  x  x  x  x  x  x  -',
  CONTENT_COMMENT_CREATE:                   ' x  x  x  x  x  x  x  x  x  x  x  x  -  -',
  CONTENT_CREATED_SORLA_DESIGNER_CONTENT:   ' x  x  x  x  x  x  x  x  x  x  x  -  -  -',
  CONTENT_DELETE_OTHERS:                    ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  CONTENT_EVENT_CREATE:                     ' x  x  x  x  x  x  x  x  x  -  -  -  -  -',
  CONTENT_FULL_GRAPHIC_CREATE:              ' x  -  -  -  -  -  -  -  -  -  -  -  -  -',
  CONTENT_GROUP_CREATE:                     ' x  x  x  x  x  x  -  -  -  -  -  -  -  -',
  CONTENT_GROUP_ENABLED:                    ' x  x  x  x  x  x  x  x  x  x  x  x  -  -',
  CONTENT_GROUP_MANAGE:                     ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  CONTENT_GROUP_VIEWALL:                    ' x  x  x  x  x  x  -  -  -  -  -  -  -  -',
  CONTENT_HTML_INCLUDE:                     ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  CONTENT_LIKES_LIKE:                       ' x  x  x  x  x  x  x  x  x  x  x  x  x  -',
  CONTENT_MANAGE_COMMENT_SETTINGS:          ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  CONTENT_MODERATION_OVERRIDE:              ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  CONTENT_POLL_ANSWER:                      ' x  x  x  x  x  x  x  x  x  x  -  x  -  -',
  CONTENT_POLL_CREATE:                      ' x  x  x  -  x  x  -  -  x  -  -  -  -  -',
  CONTENT_POST_CREATE:                      ' x  x  x  x  x  x  x  x  x  x  x  x  -  -',
  CONTENT_POST_SET_TITLE:                   ' x  x  x  x  x  x  x  x  x  x  -  -  -  -',
  CONTENT_PUBLISH_DATES_SET:                ' x  x  x  x  x  x  x  x  x  x  -  -  -  -',
  CONTENT_REPORTS_MANAGE:                   ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  CONTENT_REPORT_CREATE:                    ' x  x  x  x  x  x  x  x  x  x  -  x  -  -',
  CONTENT_SMS_MESSAGE_CREATE:               ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  CONTENT_VIDEO_CREATE:                     ' x  x  x  x  x  x  x  x  x  x  x  x  -  -',
  CONTENT_CHALLENGE_CREATE:                 ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  CONTENT_CHALLENGE_MANAGE:                 ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  CHALLENGE_COMPLETE:                       ' x  x  x  x  x  x  x  x  x  x  -  -  -  -',
  EMAIL_CONTENT:                            ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  EMAIL_CONTENT_AS_GROUP_OWNER:             ' x  x  x  x  x  x  x  x  x  -  -  -  -  -',
  EVENTS_MANAGE:                            ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  MODERATION_GET_REPORT_NOTIFICATIONS:      ' -  x  -  -  x  x  -  -  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  GROUP_ALLOW_ANY_PARENT_GROUP:             ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  GROUP_ALLOW_PARENT_GROUP:                 ' x  x  x  x  x  x  x  x  x  x  -  -  -  -',
  GROUP_BROADCAST_SEND:                     ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  GROUP_CONTENT_ANNOUNCEMENT_CREATE:        ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  GROUP_CONTENT_CHALLENGE_CREATE:           ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  GROUP_CONTENT_EVENTS_CREATE:              ' x  x  x  x  x  x  x  x  x  -  -  -  -  -',
  GROUP_CONTENT_FULL_GRAPHIC_CREATE:        ' x  -  -  -  -  -  -  -  -  -  -  -  -  -',
  GROUP_CONTENT_POLL_CREATE:                ' x  x  x  x  x  x  x  x  x  -  -  -  -  -',
  GROUP_CONTENT_POST_CREATE:                ' x  x  x  x  x  x  x  x  x  x  x  x  -  -',
  GROUP_CONTENT_SMS_MESSAGE_CREATE:         ' -  -  -  -  -  -  -  -  -  -  -  -  -  -',
  GROUP_CONTENT_VIDEO_CREATE:               ' x  x  x  x  x  x  x  x  x  x  x  x  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  APP_BROADCAST_SEND:                       ' x  x  x  -  x  x  -  -  -  -  -  -  -  -',
  DM_CAN_MESSAGE:                           ' x  x  -  -  x  x  x  x  -  -  -  -  -  -',
  ASSET_UPLOAD:                             ' x  x  x  x  x  x  x  x  x  x  x  x  -  -',
  VIDEO_UPLOAD:                             ' x  -  -  -  -  -  -  -  -  -  -  -  -  -',
  GALLERY_ADD_PHOTO:                        ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  GALLERY_DELETE_OTHERS_PHOTO:              ' x  x  -  x  x  x  x  x  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  HALL_PASS_CREATE:                         ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  HALL_PASS_MANAGE:                         ' x  x  -  -  x  x  x  x  -  -  -  -  -  -',
  HALL_PASS_TYPE_MANAGE:                    ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  HALL_PASS_VIEW_REPORTS:                   ' -  x  -  -  x  x  -  -  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  PBIS_CREATE:                              ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  PBIS_TYPE_MANAGE:                         ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  PBIS_VIEW_REPORTS:                        ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  CONSEQUENCE_CREATE:                       ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  CHECKIN_MANAGE:                           ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  CHECKIN_TYPE_MANAGE:                      ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  CHECKIN_VIEW_REPORTS:                     ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  SELF_CHECKIN:                             ' x  -  -  -  x  -  x  x  x  x  -  -  x  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  FLEX_TIME_MANAGE:                         ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  FLEX_TIME_VIEW_REPORTS:                   ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  FLEX_TIME_REGISTER_FOR_ACTIVITY:          ' -  -  -  -  -  -  -  -  x  x  -  -  -  -',
  FLEX_TIME_VIEW_MY_ACTIVITY:               ' -  -  -  -  -  -  -  -  -  -  -  -  x  -',
  FLEXTIME_MANAGE_OWN_ACTIVITY:             ' -  -  -  -  -  -  -  -  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  POINTS_MANAGE:                            ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  POINTS_VIEW_REPORTS:                      ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  POINTS_ALLOCATE_ALLOWED:                  ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  MANAGE_REWARDS:                           ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  ADMINISTER_STUDENT_ID:                    ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  ADMINISTER_STUDENT_ID_SETTINGS:           ' x  x  -  -  x  -  -  -  -  -  -  -  -  -',
  ID_CHANGE_OWN_PHOTO:                      ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  BELL_SCHEDULE_MANAGE:                     ' x  x  -  x  x  x  -  -  -  -  -  -  -  -',
  STUDENT_SCHEDULE_VIEW:                    ' x  x  -  x  x  x  x  x  x  x  -  -  x  -',
  SCHEDULED_REPORTS_MANAGE:                 ' x  x  x  x  x  x  -  -  -  -  -  -  -  -',
  SCHEDULED_REPORTS_DOWNLOAD_PAST_REPORT:   ' x  x  x  x  x  x  x  x  -  -  -  -  -  -',
  DATE_RANGE_PRESETS_MANAGE:                ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  DATE_RANGE_PRESETS_VIEW:                  ' x  x  -  -  x  x  x  x  -  -  -  -  -  -',
  //                                         SA DM DL SM Ow Ma Te St SL Su Pa At RO Ki
  USER_LIST_ADMIN:                          ' x  x  -  -  x  x  -  -  -  -  -  -  -  -',
  USER_LIST_CREATE:                         ' -  -  -  -  -  -  x  x  -  -  -  -  -  -',
  USER_LIST_VIEW:                           ' x  x  -  -  x  x  x  x  -  -  -  -  -  -',
};

export function rolePermissions(role: SorlaRoleType): Permission[] {
  const column = roles.indexOf(role);
  return Object.entries(table)
    .filter(([, marks]) => marks.trim().split(/ +/)[column] === 'x')
    .map(([name]) => Permission[name as keyof typeof Permission]);
}
