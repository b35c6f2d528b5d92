import { Permission } from '#domain/role/permission.ts';

/** The permission for the settings of each module, by the start of their keys. */
const MODULE_KEEPERS: readonly (readonly [keyPrefix: string, Permission])[] = [
  ['PASS_', Permission.HALL_PASS_TYPE_MANAGE],
  ['DATE_RANGE_PRESETS_', Permission.DATE_RANGE_PRESETS_MANAGE],
];

/** The general permission for a school's settings doesn't include those of the ID card. */
const ID_SETTING = /^(HIDE_)?ID_/;

/** Returns the permissions for changing the setting. One of them is enough. */
export const keepersOfSetting = (key: string): [Permission, ...Permission[]] => [
  ID_SETTING.test(key) ? Permission.ADMINISTER_STUDENT_ID_SETTINGS : Permission.SORLA_MANAGE,
  ...MODULE_KEEPERS.filter(([prefix]) => key.startsWith(prefix)).map(([, keeper]) => keeper),
];
