export { SettingsSection } from './settings-section.ts';
export { SorlaSettingKey } from './sorla-setting-key.ts';
