import { Permission } from '#domain/role/permission.ts';

/** The managers of a module may change its settings, which are known by the start of their keys. */
const MODULE_KEEPERS: readonly (readonly [keyPrefix: string, Permission])[] = [
  ['PASS_', Permission.HALL_PASS_TYPE_MANAGE],
  ['DATE_RANGE_PRESETS_', Permission.DATE_RANGE_PRESETS_MANAGE],
];

/** Running the school is not enough for the settings of the ID card. */
const ID_SETTING = /^(HIDE_)?ID_/;

/** Any of these permissions allows changing the setting. */
export const keepersOfSetting = (key: string): [Permission, ...Permission[]] => [
  ID_SETTING.test(key) ? Permission.ADMINISTER_STUDENT_ID_SETTINGS : Permission.SORLA_MANAGE,
  ...MODULE_KEEPERS.filter(([prefix]) => key.startsWith(prefix)).map(([, keeper]) => keeper),
];
