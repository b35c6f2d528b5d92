export { SettingsSection } from './settings-section.ts';
export { SorlaSettingKey } from './sorla-setting-key.ts';
export {
  type SettingKeyOf,
  type SorlaSettings,
  type SorlaSettingValue,
  settingOf,
} from './sorla-settings.ts';
