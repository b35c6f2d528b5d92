export { GradesService } from './grades-service.ts';
export { REQUIREMENTS, switchModule } from './setting-rows/module-dependencies.ts';
export { SettingService } from './setting-service.ts';
export type { FeatureToggles, NewSorla, SorlaChanges } from './sorla-draft.ts';
export type { SorlaProfile } from './sorla-profile.ts';
export { SorlaService } from './sorla-service.ts';
