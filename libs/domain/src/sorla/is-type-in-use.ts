import { ModuleToggleKey } from './module-toggle-key.ts';

const MODULES: readonly (readonly [beginning: RegExp, ModuleToggleKey])[] = [
  [/^hall_pass/i, ModuleToggleKey.HALLPASS_ENABLED],
  [/^checkin/i, ModuleToggleKey.CHECKIN_ENABLED],
  [/^(pbis|bm|points)_/i, ModuleToggleKey.TRACKING_ENABLED],
  [/^flex/i, ModuleToggleKey.FLEX_TIME_ENABLED],
  [/^id_/i, ModuleToggleKey.STUDENT_ID_ENABLED],
  [/^(event|challenge|badge)_/i, ModuleToggleKey.COMMUNITY_ENABLED],
];

/** Whether the Sorla uses the module that a type of reports or notifications belongs to, if any. */
export function isTypeInUse(type: string, isModuleOn: (module: ModuleToggleKey) => boolean) {
  const row = MODULES.find(([beginning]) => beginning.test(type));
  return !row || isModuleOn(row[1]);
}
