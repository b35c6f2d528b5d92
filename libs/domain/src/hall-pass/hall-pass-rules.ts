import type { HallPassBlackOut, HallPassType } from '#generated/hall_pass';
import type { SettingKeyOf } from '../setting/sorla-settings.ts';
import { SorlaSettingKey } from '../setting/sorla-setting-key.ts';

type ReadSetting<Value> = (key: SettingKeyOf<Value>) => Value;

const DEFAULT_REQUEST_MINUTES = 2;

/** Returns how a pass ends. The settings of its type take precedence over those of the school. */
export function passEndingRules(type: HallPassType | undefined, setting: ReadSetting<boolean>) {
  return {
    endsManually: type?.manuallyEndPass?.value ?? setting(SorlaSettingKey.PASS_MUST_MANUALLY_END),
    studentCanEnd:
      type?.studentCanEndPass?.value ?? setting(SorlaSettingKey.PASS_STUDENTS_END_PASSES),
    canEndOnMobile:
      type?.canEndOnMobile?.value ?? setting(SorlaSettingKey.PASS_STUDENTS_END_PASSES_FROM_MOBILE),
  };
}

/** The minutes of a pass that a student creates. */
export const selfGrantedDuration = (typeMinutes: number, setting: ReadSetting<number>): number =>
  typeMinutes || setting(SorlaSettingKey.PASS_DURATION_STUDENT_PASSES);

/** How long a request for approval stays open. */
export function requestTimeoutSeconds(by: 'student' | 'staff', setting: ReadSetting<number>) {
  const stored = setting(
    by === 'student'
      ? SorlaSettingKey.PASS_APPROVAL_REQUEST_TIMEOUT_DURATION
      : SorlaSettingKey.PASS_APPROVAL_REQUEST_TIMEOUT_DURATION_STAFF,
  );
  const minutes = Number.parseInt(String(stored), 10);
  return 60 * (Number.isNaN(minutes) ? DEFAULT_REQUEST_MINUTES : minutes);
}

/** The days of the week from Monday, as a blackout schedule's flags name them. */
export const BLACKOUT_DAYS = [
  'Monday',
  'Tuesday',
  'Wednesday',
  'Thursday',
  'Friday',
  'Saturday',
  'Sunday',
] as const;

export const getBlockDays = (blackout: HallPassBlackOut) =>
  BLACKOUT_DAYS.filter(day => blackout[`block${day}`]);
