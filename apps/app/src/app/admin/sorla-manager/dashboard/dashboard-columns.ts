/*
 * Defines the dashboard's columns as data: a name column and a nested record of sections,
 * checkboxes and column lists. A checkbox stands for its whole list, so those columns are shown
 * and hidden together. SorlaDashboardColumnsService flattens the record with Object.entries, so
 * the order written here is also the order of the menu and of the table's columns. The column
 * objects are created once, when the module loads, and that service remembers hidden columns by
 * object identity, so a copy of a column doesn't count as the same one.
 */
import { STATUS_LABELS, TYPE_LABELS } from '../sorla-manager-constants.ts';
import { type DashboardColumn, field, moduleFlag, score, share, stat } from './dashboard-column.ts';
import { SorlaDashboardTableMessages } from './sorla-dashboard-messages.ts';

/**
 * Returns a copy with the flag set and leaves the given column unchanged.
 * SorlaDashboardColumnsService drops flagged columns unless the user has the SUPERADMIN
 * permission, and then drops groups and sections that have become empty. HubSpot and SMS are
 * mapped as a whole, so their checkboxes disappear for other users. Columns made by score carry
 * the flag already, which is why the section with the health scores needs no wrapper and
 * disappears entirely for those users.
 */
const forSuperAdmins = (column: DashboardColumn) => ({ ...column, superAdmin: true });
/**
 * Marks a column that stays visible under the health preset, since switchColumnPreset hides the
 * available columns without this mark. share doesn't set it, but score does, so mostly percentages
 * are wrapped here. In "% User Data" only two of the seven columns are wrapped, and the preset
 * leaves the checkbox partly on. In "% Activity" the whole list is mapped, so all three columns
 * stay.
 */
const inHealth = (column: DashboardColumn) => ({ ...column, health: true });
/**
 * Changes how the table formats a value, not the value: 81 stays 81 for sorting and for the
 * export. share sets this format itself and calculates its percentage from two counts, so 20 of 30
 * gives 67. The stat columns wrapped here use a figure from the row's statistics as it is, without
 * dividing or multiplying it. The declared return type is needed, because without it the format
 * would widen to string and the result would no longer fit DashboardColumn.
 */
const asPercent = (column: DashboardColumn): DashboardColumn => ({ ...column, format: 'percent' });

/** Always visible, because it identifies the rows. */
export const NAME_COLUMN: DashboardColumn = { ...field('name', 'Name'), width: 250, health: true };

/** All other columns in their order, by section of the column menu and then by checkbox. */
// prettier-ignore
export const COLUMN_SECTIONS: Readonly<Record<string, Readonly<Record<string, readonly DashboardColumn[]>>>> = {
  'Sorla:': {
    'District and place': [
      { ...field('district', 'District'), width: 200, health: true },
      field('city', 'City'),
      { ...field('state', 'State'), width: 88 },
    ],
    'Partner': [{ ...field('partner', 'Partner'), width: 230, superAdmin: true }],
    'Status and type': [
      { id: 'status', label: 'Status', format: 'tag', value: ({ status }) => status && STATUS_LABELS[status] },
      { id: 'type', label: 'Type', value: ({ type }) => type && TYPE_LABELS[type] },
      field('createdAt', 'Date Created'),
    ],
    'Modules': [
      moduleFlag('hallPassEnabled', 'HP'),
      moduleFlag('studentIdEnabled', 'ID'),
      moduleFlag('trackingEnabled', 'BH', 'PBIS'),
      moduleFlag('checkinEnabled', 'CH'),
      moduleFlag('flexTimeEnabled', 'FL', 'FLEX'),
      moduleFlag('communityEnabled', 'CM', 'COMM'),
    ],
    'SIS': [
      { id: 'sisType', label: 'SIS', value: row => row.sisType || row.rostering || SorlaDashboardTableMessages.NO_SIS },
      field('sisActive', 'SIS Sync'),
      field('sisListActive', 'List Sync'),
      field('sisListCount', 'SIS List Count'),
    ],
    'HubSpot': [
      field('hubSpotId', 'HubSpot ID', 'HubSpot Id'),
      field('districtHubspotId', 'Hubspot District Id', 'HubSpot District Id'),
    ].map(forSuperAdmins),
    'SMS': [field('smsCount', 'SMS Sent'), field('smsRemaining', 'SMS Remaining')].map(forSuperAdmins),
  },
  'User Data:': {
    'User Data': [
      field('totalCount', 'Total People'),
      field('registeredCount', 'Registered', 'Registered People'),
      field('unregistered', 'Unregistered People'),
      field('totalStudents', 'Total Students'),
      field('registeredStudents', 'Registered Students'),
      field('unregisteredStudents', 'Unregistered Students'),
      field('totalStaff', 'Total Staff'),
      field('registeredStaff', 'Registered Staff'),
      field('unregisteredStaff', 'Unregistered Staff'),
    ],
    '% User Data': [
      inHealth(share('registeredCount', 'totalCount', '% Registered', 'Registered People %')),
      share('unregistered', 'totalCount', '% Unregistered', 'Unregistered People %'),
      inHealth(share('registeredStudents', 'totalStudents', '% Registered Students', 'Registered Students %')),
      share('unregisteredStudents', 'totalStudents', '% Unregistered Students', 'Unregistered Students %'),
      share('registeredStaff', 'totalStaff', '% Registered Staff', 'Registered Staff %'),
      share('unregisteredStaff', 'totalStaff', '% Unregistered Staff', 'Unregistered Staff %'),
      asPercent(stat('totalUsersAddedPercent', '% Students Added')),
    ],
    'User Lists': [stat('userListCount', 'User Lists')],
  },
  'Activity:': {
    'Activity': [
      field('dailyActiveCount', 'Daily', 'Daily Active'),
      field('weeklyActiveCount', 'Weekly', 'Weekly Active'),
      field('monthlyActiveCount', 'Monthly', 'Monthly Active'),
    ],
    '% Activity': [
      share('dailyActiveCount', 'totalCount', '% Daily Active', 'Daily Active %'),
      share('weeklyActiveCount', 'totalCount', '% Weekly Active', 'Weekly Active %'),
      share('monthlyActiveCount', 'totalCount', '% Monthly Active', 'Monthly Active %'),
    ].map(inHealth),
  },
  'Health Score Data:': {
    'Health Score': [score('SORLA_SCORE_PCT', '% Health Score'), score('SORLA_SCORE', 'Health Score')],
    'General Scores': [
      score('GENERAL_SCORE', 'General Score'),
      score('MONTHLY_ACTIVE_USERS_SCORE', '% Monthly Active Score'),
      score('TOTAL_USERS_ADDED_SCORE', '% Students Added Score'),
      score('STUDENTS_REGISTERED_SCORE', '% Registered Students Score'),
      score('SIS_SCORE', 'SIS Sync Score'),
    ],
  },
  'ID:': { 'Stickers': [field('stickerCount', 'Stickers')] },
  'Hall Pass:': {
    'Hall Passes': [stat('hallPassCountInLast30Days', 'Hall Passes'), stat('hallPassAvg', 'Avg. Hall Passes')],
    'Denied Hall Pass': [stat('hallPassDeniedCountInLast30Days', 'Denied Hall Passes')],
    'Hall Pass Scores': [score('HALL_PASS_SCORE', 'Hall Pass Score'), score('HALL_PASS_AVERAGE_SCORE', 'Avg. Hall Pass Score')],
  },
  'Community:': {
    'Posts and Groups': [stat('postCountInLast30Days', 'Posts'), stat('groupCount', 'Groups')],
    'Community Scores': [score('POST_SCORE', 'Posts Score'), score('GROUP_SCORE', 'Groups Score')],
  },
  'Behaviors:': {
    'Behaviors': [
      stat('numberOfBehaviorsInLast30Days', 'Behaviors'),
      stat('behaviorAvg', 'Avg. Behaviors'),
      // The backend spells the key this way.
      stat('numberOfConsquencesIssuedByAutomationInLast30Days', 'Auto Consequences'),
      stat('consequenceAvg', 'Avg. Auto Consequences'),
    ],
    'Behavior Scores': [score('BEHAVIOR_SCORE', 'Avg. Behaviors Score'), score('CONSEQUENCE_SCORE', 'Avg. Auto Consequences Score')],
  },
  'Points:': {
    'Points': [
      stat('pointActionCount', 'Point Actions'),
      stat('pointActionAvg', 'Avg. Point Actions'),
      asPercent(stat('studentsPointsReceivedPercent', '% Student Points')),
    ],
    'Points Scores': [score('POINT_ACTION_SCORE', 'Avg. Point Actions Score'), score('POINTS_RECEIVED_SCORE', '% Student Points Score')],
  },
  'Check In:': {
    'Check Ins': [
      stat('checkinCount', 'Check Ins'),
      stat('checkInReasonAvg', 'Avg. Check Ins'),
      stat('checkInEventCount', 'Event Check Ins'),
      stat('checkInEventAvg', 'Avg. Event Check Ins'),
    ],
    'Check In Scores': [score('CHECK_IN_REASON_SCORE', 'Avg. Check Ins Score'), score('CHECK_IN_EVENT_SCORE', 'Avg. Event Check Ins Score')],
  },
  'FlexTime:': {
    'FlexTime': [
      stat('flexRegistrationCount', 'Flex Registrations'),
      stat('flexRegisteredAvg', 'Avg. Flex Registrations'),
      stat('flexCheckinCount', 'Flex Check Ins'),
      stat('flexCheckInAvg', 'Avg. Flex Check Ins'),
    ],
    'FlexTime Scores': [score('FLEX_REGISTERED_SCORE', 'Avg. Flex Registered Score'), score('FLEX_CHECK_IN_SCORE', 'Avg. Flex Check Ins Score')],
  },
  'Bell Schedule:': {
    'Bell Schedule': [field('bellScheduleEnabled', 'Bell Schedule')],
    'Staff & Students Bell Schedule': [field('bellScheduleStaffAndStudentsEnabled', 'S&S Bell Schedule')],
  },
};
