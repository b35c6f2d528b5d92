/*
 * Describes the rows of the hall pass settings page as data, grouped under headings in the order
 * of the array. The helpers `toggle` and `number` build most rows, and the types tie each kind of
 * row to settings with a fitting value. The settings component exposes the result as `sections`
 * and uses a row's `setting` and `parent` to decide whether it is shown, so a plain new setting
 * needs only a new row here.
 */
import type { SettingKeyOf } from '#domain/setting/sorla-settings.ts';
import { HpmSettingsMessages as M } from './hpm-settings-messages.ts';

interface RowOptions {
  readonly help?: string;
  readonly id?: string;
  /**
   * The switch on which this row depends. The row is indented, and visible only while the switch is
   * on.
   */
  readonly parent?: SettingKeyOf<boolean>;
  readonly min?: number;
  /** Defaults to 99. */
  readonly max?: number | 'none';
}

/**
 * `kind` decides which keys are allowed. A row of kind 'number' with the setting 'PASS_ALLOW_NOTE'
 * does not compile, because that setting is a boolean.
 */
export type SettingRow = RowOptions & { readonly label: string } & (
    | { readonly kind: 'toggle' | 'ending'; readonly setting: SettingKeyOf<boolean> }
    | { readonly kind: 'number'; readonly setting: SettingKeyOf<number> }
  );

/**
 * Without `as const`, `kind` would widen to string and the result would no longer fit
 * `SettingRow`. The same holds for `number`.
 */
const toggle = (setting: SettingKeyOf<boolean>, label: string, options?: RowOptions) =>
  ({ kind: 'toggle', setting, label, ...options }) as const;
/**
 * Leaving out `max` keeps the default limit: `PASS_MAX_PASSES` accepts 1 to 99. A row needs its
 * own `max` to go beyond that, as `PASS_RECENTLY_ENDED_FILTER` does with 999, or 'none' to have no
 * upper limit.
 */
const number = (setting: SettingKeyOf<number>, label: string, options?: RowOptions) =>
  ({ kind: 'number', setting, label, ...options }) as const;

/**
 * Named after the option so that the student rows can use the shorthand `{ parent }`. Those rows
 * disappear while students may not create passes. Only the direct parent is checked when a row is
 * shown, so a parent should be a row without a parent itself, as is the case for all three parents
 * used below.
 */
const parent = 'PASS_STUDENTS_GRANT';

// prettier-ignore
export const HPM_SETTING_SECTIONS: readonly (readonly [heading: string, readonly SettingRow[]])[] = [
  [M.SECTION_TITLE_GENERAL, [
    { kind: 'ending', setting: 'PASS_MUST_MANUALLY_END', label: M.SETTING_MUST_MANUALLY_END },
    number('PASS_OVERDUE_TIMEOUT', M.SETTING_TIMEOUT, { help: M.HELP_TIMEOUT }),
    toggle('PASS_ALLOW_NOTE', M.SETTING_ALLOW_NOTE),
    toggle('PASS_SHOW_RECENTLY_ENDED', M.SETTING_SHOW_RECENTLY_ENDED, { help: M.HELP_SHOW_RECENTLY_ENDED }),
    number('PASS_RECENTLY_ENDED_FILTER', M.SETTING_RECENTLY_ENDED_FILTER, { parent: 'PASS_SHOW_RECENTLY_ENDED', max: 999 }),
    toggle('PASS_HALLPASS_KIOSK', M.SETTING_ENABLE_KIOSK, { id: 'hallpass-settings-click-kiosk' }),
  ]],
  [M.SECTION_TITLE_PASS_LIMIT, [
    number('PASS_MAX_PASSES', M.SETTING_MAX_PASSES, { min: 1 }),
    number('PASS_MAX_ACTIVE_PASSES', M.SETTING_MAX_ACTIVE_PASSES, { min: 1, max: 'none', help: M.HELP_MAX_ACTIVE_PASSES }),
  ]],
  [M.SECTION_TITLE_REQUEST_TIMEOUT, [
    number('PASS_APPROVAL_REQUEST_TIMEOUT_DURATION', M.SETTING_REQUEST_DURATION_STUDENT, { min: 1 }),
    number('PASS_APPROVAL_REQUEST_TIMEOUT_DURATION_STAFF', M.SETTING_REQUEST_DURATION_STAFF, { min: 1 }),
  ]],
  [M.SECTION_TITLE_TEACHER_STAFF, [
    toggle('PASS_TEACHERS_GRANT', M.SETTING_TEACHERS_GRANT),
    toggle('PASS_STAFF_GRANT', M.SETTING_STAFF_GRANT),
    toggle('PASS_STAFF_BLACKOUT_BYPASS', M.SETTING_TEACHERS_BYPASS_BLACKOUT),
    toggle('PASS_STAFF_VIEW_REPORTS', M.SETTING_TEACHER_VIEW_REPORTS),
  ]],
  [M.SECTION_TITLE_STUDENT, [
    toggle('PASS_STUDENTS_GRANT', M.SETTING_STUDENTS_GRANT),
    toggle('PASS_ASSIGN_STAFF', M.SETTING_ASSIGN_STAFF, { parent, id: 'hallpass-settings-click-teacher-approved' }),
    number('PASS_MAX_STUDENT_PASSES', M.SETTING_MAX_STUDENT_PASSES, { parent, min: 1, max: 'none' }),
    number('PASS_MAX_ACTIVE_STUDENT_PASSES', M.SETTING_MAX_ACTIVE_STUDENT_PASSES, { parent, min: 1, max: 'none' }),
    number('PASS_DURATION_STUDENT_PASSES', M.SETTING_DEFAULT_STUDENT_PASS_DURATION, { parent, min: 1 }),
    number('PASS_MIN_WAIT_STUDENT_PASS', M.SETTING_MIN_WAIT_BETWEEN_PASSES, { parent }),
    toggle('PASS_STUDENTS_END_PASSES', M.SETTING_STUDENTS_END_PASSES),
    toggle('PASS_STUDENTS_END_PASSES_FROM_MOBILE', M.SETTING_STUDENTS_END_PASSES_FROM_MOBILE, { parent: 'PASS_STUDENTS_END_PASSES', id: 'hallpass-settings-click-mobile-end' }),
  ]],
];
