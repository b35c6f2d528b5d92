import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { type SorlaSettings, settingOf } from '#domain/setting/sorla-settings.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SorlaType } from '#domain/sorla/sorla-type.ts';
import type { SorlaFeatureToggle } from '#generated/sorla';
import { SeededType } from '../behaviors/behavior-types.ts';
import { type School, schoolData } from '../school.ts';
import { smallSorlaOf } from '../seed/small-sorlas.ts';

const SETTINGS: SorlaSettings = {
  FEATURE_ENABLE_GROUPS: true,
  FEATURE_DIRECT_MESSAGING_PERSONAL_PREFERENCE: true,
  MODERATION_ENABLED: true,
  MODERATION_BLOCK: true,
  STUDENT_SCHEDULE_ENABLE: true,
  BELL_SCHEDULE_ENABLE: true,
  BELL_SCHEDULE_ENABLE_FOR_TEACHERS_STUDENTS: true,
  PASS_HALLPASS_ENABLE: true,
  PASS_STUDENTS_GRANT: true,
  PASS_TEACHERS_GRANT: true,
  PASS_STAFF_GRANT: true,
  PASS_ALLOW_NOTE: true,
  PASS_HALLPASS_KIOSK: true,
  CHECKIN_KIOSK: true,
  FTM_KIOSK: true,
  PASS_MUST_MANUALLY_END: true,
  PASS_OVERDUE_TIMEOUT: 60,
  PASS_SHOW_RECENTLY_ENDED: true,
  PASS_RECENTLY_ENDED_FILTER: 30,
  PASS_STUDENTS_END_PASSES: true,
  PASS_STUDENTS_END_PASSES_FROM_MOBILE: true,
  PBIS_TEACHERS_TRACK: true,
  PBIS_STAFF_TRACK: true,
  BM_CONSEQUENCE_ENABLE: true,
  BM_CONSEQUENCE_TEACHER: true,
  FTM_TEACHERS_ENABLE: true,
  FTM_STAFF_ENABLE: true,
  FTM_ENABLE_TARDY_CHECK_IN: true,
  FTM_AUTO_ASSIGNED_BEHAVIOR: SeededType.TARDY,
  FEATURE_TRACKING_TEACHER_POINTS: true,
  FEATURE_TRACKING_PUBLIC_LEADERBOARD: true,
  PBIS_INDIVIDUAL_POINTS: true,
  PBIS_TEAM_POINTS: true,
  PM_REWARDS_STORE: true,
  PM_TEACHERS_REWARDS: true,
  ID_SORLA_STUDENT_ID: true,
  ID_SHOW_GRADE: true,
  ID_SHOW_ROLE: true,
};

/** Lakeshore's IDs use options that no settings page offers. */
const LAKESHORE_SETTINGS: SorlaSettings = {
  ID_BARCODE_TYPE: 'QR Code',
  ID_CARD_LAYOUT: 'sorlalangelo',
  ID_BACKGROUND_COLOR: '#14532D',
  HIDE_ID_NUM: true,
};

/** Fairhollow has no feed, and its teaching days are a conference. */
const isSwitchedOff = (school: School, module: ModuleToggleKey) =>
  (school.seededName === 'Fairhollow High School' &&
    module === ModuleToggleKey.COMMUNITY_ENABLED) ||
  smallSorlaOf(school)?.modules.includes(module) === false;

/** The type of a Sorla, its settings and its modules. */
export const sorlaSettings = schoolData(school => ({
  sorlaType:
    school.seededName === 'Fairhollow Teaching Days' ? SorlaType.CONFERENCE : SorlaType.SORLA,
  settings: {
    ...SETTINGS,
    ...(school.seededName.startsWith('Lakeshore') && LAKESHORE_SETTINGS),
    FEATURE_DISTRICT_ENABLED: !school.isNew && school.seededName.endsWith('District'),
  },
  featureToggle: Object.fromEntries(
    Object.values(ModuleToggleKey).map(module => [module, !isSwitchedOff(school, module)]),
  ) as Record<ModuleToggleKey, boolean>,
}));

/** Returns a setting of the school or its default, like in the client. */
export const getSetting = <Key extends SorlaSettingKey>(school: School, key: Key) =>
  settingOf(sorlaSettings(school).settings, key);

export function switchModules(school: School, wanted: SorlaFeatureToggle) {
  const { featureToggle } = sorlaSettings(school);
  for (const module of Object.values(ModuleToggleKey)) featureToggle[module] = wanted[module];
  return featureToggle;
}
