import type { SorlaSettingKey } from './sorla-setting-key.ts';

/** By grade. An empty colour means that the card's own colour applies. */
type GradeColors = Readonly<Record<string, readonly [background: string, font: string]>>;

/** The defaults, which also give each setting its type. A setting not listed is a switch that is off. */
const defaultSorlaSettings = {
  /** The built-in date ranges that the pickers leave out. */
  DATE_RANGE_PRESETS_INACTIVE: [] as readonly string[],
  PASS_RECENTLY_ENDED_FILTER: 0,
  PASS_OVERDUE_TIMEOUT: 0,
  PASS_MAX_PASSES: 8,
  PASS_MAX_ACTIVE_PASSES: 50,
  PASS_APPROVAL_REQUEST_TIMEOUT_DURATION: 2,
  PASS_APPROVAL_REQUEST_TIMEOUT_DURATION_STAFF: 2,
  PASS_MAX_STUDENT_PASSES: 8,
  PASS_MAX_ACTIVE_STUDENT_PASSES: 50,
  PASS_DURATION_STUDENT_PASSES: 5,
  PASS_MIN_WAIT_STUDENT_PASS: 0,
  FTM_AUTO_ASSIGNED_BEHAVIOR: 0,
  ID_SCHOOL_NAME: '',
  ID_LOGO_ASSET_PATH: '',
  ID_BACKGROUND_COLOR: '#1C2F59',
  ID_FONT_COLOR: '#FFFFFF',
  ID_CLOCK_FONT_SIZE: 0,
  ID_BARCODE_TYPE: 'CODE128',
  ID_SHOW_ENGLISH_SUICIDE_LIFELINE: true as boolean,
  ID_SHOW_DOMESTIC_VIOLENCE_HOTLINE: true as boolean,
  ID_MENTAL_HEALTH_RESOURCES_TITLE: '',
  ID_MENTAL_HEALTH_RESOURCES_URL: '',
  ID_SHOW_CUSTOM_LIFELINE: '',
  ID_GRADE_COLORS: {} as GradeColors,
  ID_CARD_LAYOUT: 'sorlasso',
} satisfies Partial<Record<SorlaSettingKey, unknown>>;
type Defaults = typeof defaultSorlaSettings;

export type SorlaSettingValue<Key extends SorlaSettingKey> = Key extends keyof Defaults
  ? Defaults[Key]
  : boolean;

/** The keys of the settings that hold a `Value`, such as `SettingKeyOf<number>`. */
export type SettingKeyOf<Value> = {
  [Key in SorlaSettingKey]: SorlaSettingValue<Key> extends Value ? Key : never;
}[SorlaSettingKey];

/** The settings that a Sorla has stored. Read them with `settingOf`. */
export type SorlaSettings = { readonly [Key in SorlaSettingKey]?: SorlaSettingValue<Key> };

/** The stored value of a setting, or its default. The client and the platform both read it this way. */
export function settingOf<Key extends SorlaSettingKey>(
  settings: SorlaSettings | undefined,
  key: Key,
): SorlaSettingValue<Key> {
  const defaults: SorlaSettings = defaultSorlaSettings;
  return (settings?.[key] ?? defaults[key] ?? false) as SorlaSettingValue<Key>;
}
