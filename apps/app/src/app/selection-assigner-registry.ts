import type { SelectionAssignerActions } from '#app/shared/selection-assigner/assigner-actions.ts';
import { CheckinRights } from '#domain/checkin/checkin-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { PeopleSelectorFormRegistry } from './people-selector-form-registry.ts';

type FormName = keyof typeof PeopleSelectorFormRegistry;

/**
 * The actions in which the user chooses an item first and the people afterwards, by their path in
 * the assigner's URL.
 */
export const SelectionAssignerRegistry: SelectionAssignerActions<FormName> = {
  behavior: {
    form: 'Behavior',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.TRACKING_ENABLED] },
      permissions: { atLeastOne: [Permission.PBIS_CREATE, Permission.CONSEQUENCE_CREATE] },
    },
    load: async () =>
      (await import('./school/behaviors/assign/behavior-assigner-action.ts'))
        .BehaviorAssignerAction,
  },
  'hall-pass': {
    form: 'Hall Pass',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.HALLPASS_ENABLED] },
      permissions: { only: [Permission.HALL_PASS_CREATE] },
    },
    load: async () =>
      (await import('./school/hall-pass/assign/hall-pass-assigner-action.ts'))
        .HallPassAssignerAction,
  },
  checkin: {
    form: 'Check In',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.CHECKIN_ENABLED] },
      permissions: { atLeastOne: CheckinRights.CHECK_PEOPLE_IN },
    },
    load: async () =>
      (await import('./school/checkin-assigner/checkin-assigner-action.ts')).CheckinAssignerAction,
  },
};
