export { ModuleToggleComponent } from './module-toggle-component.ts';
export { SettingGroupComponent } from './setting-group-component.ts';
export { SettingNumberTextboxComponent } from './setting-number-textbox-component.ts';
export { SettingSelectComponent } from './setting-select-component.ts';
export { SettingToggleComponent } from './setting-toggle-component.ts';
