import { expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { type AccessFacts, type AccessRestrictions, isAccessible } from './access-restrictions.ts';

const { HALL_PASS_MANAGE, PBIS_CREATE } = Permission;
const { TEACHER, STUDENT } = SorlaRoleType;

/** A teacher who manages hall passes, in a school that has that module and bell schedules. */
const teacher: AccessFacts = {
  isModuleOn: key => key === ModuleToggleKey.HALLPASS_ENABLED,
  configValue: key => key === 'bellScheduleEnabled',
  setting: key => key === SorlaSettingKey.BELL_SCHEDULE_ENABLE,
  hasPermission: permission => permission === HALL_PASS_MANAGE,
  role: TEACHER,
  isDevice: device => device === 'browser',
};

it.each<[AccessRestrictions, boolean]>([
  [{}, true],
  [{ featureFlag: { only: [ModuleToggleKey.HALLPASS_ENABLED] } }, true],
  [{ featureFlag: { only: [ModuleToggleKey.DM_ENABLED] } }, false],
  [{ featureFlag: { only: [] } }, true],
  [{ configFlag: { only: ['bellScheduleEnabled'] } }, true],
  [{ configFlag: { atLeastOne: ['kioskEnabled', 'bellScheduleEnabled'] } }, true],
  [{ settings: { only: [] } }, true],
  [
    { settings: { only: [SorlaSettingKey.BELL_SCHEDULE_ENABLE, SorlaSettingKey.ENABLE_SMS] } },
    false,
  ],
  [{ permissions: { only: [] } }, false],
  [{ permissions: { atLeastOne: [HALL_PASS_MANAGE, PBIS_CREATE] } }, true],
  [{ permissions: { only: [HALL_PASS_MANAGE, PBIS_CREATE] } }, false],
  [{ role: { except: [STUDENT] } }, true],
  [{ role: { except: [TEACHER] } }, false],
  [{ role: {} }, false],
  [{ device: ['browser'] }, true],
  [{ device: ['browser', 'ios'] }, false],
  [{ custom: () => false }, false],
  [{ permissions: { only: [HALL_PASS_MANAGE] }, role: { only: [STUDENT] } }, false],
])('%j lets a teacher in: %s', (restrictions, expected) => {
  expect(isAccessible(restrictions, teacher)).toBe(expected);
});
