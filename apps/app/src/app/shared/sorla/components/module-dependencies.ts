import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SettingRowMessages } from './setting-row-messages.ts';

const {
  CHECKIN_ENABLED,
  COMMUNITY_ENABLED,
  DM_ENABLED,
  HALLPASS_ENABLED,
  PHOTO_GALLERY_ENABLED,
  STUDENT_ID_ENABLED,
} = ModuleToggleKey;

interface Requirement {
  readonly module: ModuleToggleKey;
  readonly text: string;
}

/** The modules and settings that must be on before a module can be switched on. */
export const REQUIREMENTS: Partial<Record<ModuleToggleKey, Requirement>> = {
  [HALLPASS_ENABLED]: { module: STUDENT_ID_ENABLED, text: SettingRowMessages.STUDENT_ID_REQUIRED },
  [CHECKIN_ENABLED]: { module: COMMUNITY_ENABLED, text: SettingRowMessages.COMMUNITY_REQUIRED },
};

const DEPENDENTS: Partial<Record<ModuleToggleKey, readonly ModuleToggleKey[]>> = {
  [STUDENT_ID_ENABLED]: [HALLPASS_ENABLED],
  [COMMUNITY_ENABLED]: [CHECKIN_ENABLED, DM_ENABLED, PHOTO_GALLERY_ENABLED],
};

/** Returns all switches that change with a module. Whatever depends on it is switched off too. */
export function switchModule(
  module: ModuleToggleKey,
  isOn: boolean,
): Partial<Record<ModuleToggleKey, boolean>> {
  // Switching on Community switches off the gallery, which the Sorla can then switch on separately.
  const startingOff = module === COMMUNITY_ENABLED ? [PHOTO_GALLERY_ENABLED] : [];
  const dependents = isOn ? startingOff : (DEPENDENTS[module] ?? []);
  return { ...Object.fromEntries(dependents.map(one => [one, false])), [module]: isOn };
}
