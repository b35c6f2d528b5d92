import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { SchoolType } from '#domain/sorla/school-type.ts';
import type { SorlaStatus } from '#domain/sorla/sorla-status.ts';
import type { SorlaType } from '#domain/sorla/sorla-type.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';

export const MODULE_LABELS: Record<ModuleToggleKey, string> = {
  trackingEnabled: 'Behaviors',
  checkinEnabled: 'Check in',
  hallPassEnabled: 'Hall Pass',
  studentIdEnabled: 'Student ID',
  communityEnabled: 'Community & Communication',
  photoGalleryEnabled: 'Photo Gallery',
  directMessagingEnabled: 'Direct Messaging',
  flexTimeEnabled: 'FlexTime',
};

export const STATUS_LABELS: Record<SorlaStatus, string> = {
  TRIAL: 'Trial',
  ACTIVE: 'Active',
  INACTIVE: 'Inactive',
};

export const TYPE_LABELS: Record<SorlaType, string> = { SORLA: 'School', CONFERENCE: 'Conference' };

export const SCHOOL_TYPE_LABELS: Record<SchoolType, string> = {
  ELEMENTARY: 'Elementary school',
  MIDDLE: 'Middle school',
  HIGH: 'High school',
  K12: 'K-12',
};

const US_STATES =
  'AK AL AR AZ CA CO CT DC DE FL GA HI IA ID IL IN KS KY LA MA MD ME MI MN MO MS MT NC ND NE NH NJ NM NV NY OH OK OR PA RI SC SD TN TX UT VA VT WA WI WV WY';
const PROVINCES = 'AB BC MB NB NL NS NT NU ON PE QC SK YT';

export const STATE_OPTIONS: readonly FormSelectOption[] = `${US_STATES} ${PROVINCES}`
  .split(' ')
  .map(state => ({ label: state, value: state }));

export const optionsOf = (labels: Record<string, string>): FormSelectOption[] =>
  Object.entries(labels).map(([value, label]) => ({ label, value }));
