export { type SisSettings, fromSisSettingsProto, toSisSettingsProto } from './sis-settings.ts';
export { RosteringMethod, SisIdFieldKey, SisSyncErrorType, SisType } from './sis-type.ts';
