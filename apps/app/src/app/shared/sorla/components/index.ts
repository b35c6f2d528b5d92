export { ModuleToggleComponent } from '../setting-rows/module-toggle-component.ts';
export { SettingGroupComponent } from '../setting-rows/setting-group-component.ts';
export { SettingNumberTextboxComponent } from '../setting-rows/setting-number-textbox-component.ts';
export { SettingSelectComponent } from '../setting-rows/setting-select-component.ts';
export { SettingsPageComponent } from '../setting-rows/settings-page-component.ts';
export { SettingToggleComponent } from '../setting-rows/setting-toggle-component.ts';
export { SettingTextComponent } from '../setting-rows/setting-text-component.ts';
export { SorlaLogoFieldComponent } from '../sorla-logo-field-component.ts';
