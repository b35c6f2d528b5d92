/*
 * Maps each type of membership list to the name that a new list starts with and a sentence on what
 * membership means. The entries are built by one helper, so they all have the same shape. They are
 * texts only: changing a description here doesn't change what members may do.
 */
import type { MembershipListRecord } from './membership-list-record.ts';
import type { MembershipListType } from './membership-list-type.ts';

/**
 * The default is a partial record, so it can be spread into a new list or given to
 * toMembershipListProto, which fills in the other fields.
 */
interface MembershipListTypeConfig {
  /** What a new list of the type starts with. */
  readonly defaultConfig: Partial<MembershipListRecord>;
  /** What being on such a list means. */
  readonly description: string;
}

/**
 * Without a description the text is empty, not undefined: kind('Members') gives { defaultConfig: {
 * name: 'Members' }, description: '' }. The default holds only the name, so whoever creates a list
 * has to set its listType as well.
 */
const kind = (name: string, description = '') => ({ defaultConfig: { name }, description });

/**
 * The Record type makes the compiler demand an entry for each MembershipListType, so a new type
 * needs its texts here. Names are not unique, as 'People' stands for several types, so a type
 * can't be found by its name.
 */
export const MembershipListTypeConfigs: Record<MembershipListType, MembershipListTypeConfig> = {
  STICKER: kind('Sticker', 'Members wear this sticker on their ID'),
  NO_ACCESS: kind('No Access', 'Members are marked as having no access on their ID'),
  ID_MANAGER: kind('ID Managers', 'Members can manage IDs and stickers'),

  NO_PARTY: kind('No Party Group', 'Members are kept apart from each other'),
  NO_PASS: kind('No Pass List', 'Members cannot be given a hall pass'),
  NO_GRANT: kind('No Grant List', 'Members cannot grant hall passes'),
  ONE_PASS: kind('One Pass List', 'Members can have one hall pass a day'),
  TWO_PASS: kind('Two Pass List', 'Members can have two hall passes a day'),
  PASS_TYPE: kind('Students', 'Only members can have this type of pass'),
  HALL_PASS_TYPE: kind('People', 'Only members can use this type of pass'),
  HALL_PASS_MANAGER: kind('Hall Pass Managers', 'Members can manage hall passes'),
  HP_REPORT_VIEWER: kind('Hall Pass Report Viewers', 'Members can view hall pass reports'),

  TRACK: kind('Track List', 'Members can assign behaviors, whatever their role'),
  NO_TRACK: kind('No Track List', 'Members cannot assign behaviors, even if their role may'),
  BEHAVIOR_TYPE: kind('People', 'Only members can use this behavior'),
  BEHAVIOR_MANAGER: kind('Behavior Managers', 'Members can manage behaviors'),
  BEHAVIOR_REPORT_VIEWER: kind('Behavior Report Viewers', 'Members can view behavior reports'),

  CHECKIN_RESTRICTION_LIST: kind('People', 'Only members can check in'),
  CHECKIN_MANAGER: kind('Check In Managers', 'Members can manage check ins'),
  CHECKIN_REPORT_VIEWER: kind('Check In Report Viewers', 'Members can view check in reports'),

  FLEX_RESTRICTION_LIST: kind('People', 'Only members can register for this activity'),
  FLEX_NO_REGISTRATION: kind('No Registration List', 'Members cannot register for activities'),
  FLEX_TIME_TEACHER_LIST: kind('Teachers', 'Members teach this activity'),
  FLEX_MANAGER: kind('FlexTime Managers', 'Members can manage FlexTime'),
  FLEX_REPORT_VIEWER: kind('FlexTime Report Viewers', 'Members can view FlexTime reports'),

  SCHOOL_TEAM: kind('Team', 'Members collect points together'),
  POINTS_MANAGER: kind('Points Managers', 'Members can manage points and rewards'),
  POINTS_REPORT_VIEWER: kind('Points Report Viewers', 'Members can view points reports'),

  CONTENT_MANAGER: kind('Event Managers', 'Members can manage this event'),
  USER_LIST: kind('Members'),
  USER_LIST_MANAGER: kind(
    'List Managers',
    'Allow users to edit and use this list (Admins are managers by default)',
  ),
};
