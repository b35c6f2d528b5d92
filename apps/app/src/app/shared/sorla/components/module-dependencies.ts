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

/** What must be on before a module can be switched on. */
export const REQUIREMENTS: Partial<Record<ModuleToggleKey, Requirement>> = {
  [HALLPASS_ENABLED]: { module: STUDENT_ID_ENABLED, text: SettingRowMessages.STUDENT_ID_REQUIRED },
  [CHECKIN_ENABLED]: { module: COMMUNITY_ENABLED, text: SettingRowMessages.COMMUNITY_REQUIRED },
};

const DEPENDENTS: Partial<Record<ModuleToggleKey, readonly ModuleToggleKey[]>> = {
  [STUDENT_ID_ENABLED]: [HALLPASS_ENABLED],
  [COMMUNITY_ENABLED]: [CHECKIN_ENABLED, DM_ENABLED, PHOTO_GALLERY_ENABLED],
};

/** All that changes with a module: what depends on it goes off with it. */
export function switchModule(
  module: ModuleToggleKey,
  isOn: boolean,
): Partial<Record<ModuleToggleKey, boolean>> {
  // Community always starts without the gallery, which the Sorla then switches on itself.
  const startingOff = module === COMMUNITY_ENABLED ? [PHOTO_GALLERY_ENABLED] : [];
  const dependents = isOn ? startingOff : (DEPENDENTS[module] ?? []);
  return { ...Object.fromEntries(dependents.map(one => [one, false])), [module]: isOn };
}
