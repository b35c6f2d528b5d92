import type { Permission } from '#domain/role/permission.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';

/** If `atLeastOne` isn't empty, one of its entries is needed. Otherwise all of `only` are. */
interface Rule<T> {
  readonly atLeastOne?: readonly T[];
  readonly only?: readonly T[];
}

/** The conditions for opening a page. All of them must hold. Pass them to `pageRoute`. */
export interface AccessRestrictions {
  readonly featureFlag?: { readonly only: readonly ModuleToggleKey[] };
  readonly configFlag?: Rule<string>;
  readonly settings?: Rule<SorlaSettingKey>;
  readonly permissions?: Rule<Permission>;
  readonly role?: {
    readonly only?: readonly SorlaRoleType[];
    readonly except?: readonly SorlaRoleType[];
  };
  readonly device?: readonly Device[];
  /** Runs in an injection context. Read signals in it, so that the navigation updates. */
  readonly custom?: () => boolean;
}

type Device = 'android' | 'ios' | 'browser';

/** The facts about the person, their Sorla and the device on which the rules depend. */
export interface AccessFacts {
  readonly isModuleOn: (key: ModuleToggleKey) => boolean;
  readonly configValue: (key: string) => unknown;
  readonly setting: (key: SorlaSettingKey) => unknown;
  readonly hasPermission: (permission: Permission) => boolean;
  readonly role: SorlaRoleType | undefined;
  readonly isDevice: (device: Device) => boolean;
}

export function isAccessible(restrictions: AccessRestrictions, facts: AccessFacts): boolean {
  const { featureFlag, configFlag, settings, permissions, role, device, custom } = restrictions;
  return (
    (!featureFlag || featureFlag.only.every(facts.isModuleOn)) &&
    (!configFlag || holds(configFlag, facts.configValue)) &&
    (!settings || holds(settings, facts.setting)) &&
    // A rule without permissions is a mistake, so it lets nobody in.
    (!permissions || (namesAny(permissions) && holds(permissions, facts.hasPermission))) &&
    (!role || holdsRole(role, facts.role)) &&
    (!device || device.every(facts.isDevice)) &&
    (!('custom' in restrictions) || !!custom?.())
  );
}

function holds<T>({ atLeastOne, only }: Rule<T>, test: (value: T) => unknown): boolean {
  if (atLeastOne?.length) return atLeastOne.some(value => test(value));
  return !only || only.every(value => test(value));
}

const namesAny = <T>({ atLeastOne, only }: Rule<T>) =>
  !!(atLeastOne?.length ?? 0) || !!only?.length;

function holdsRole(
  { only, except }: NonNullable<AccessRestrictions['role']>,
  role: SorlaRoleType | undefined,
): boolean {
  if (!role) return false;
  if (only?.length) return only.includes(role);
  return !!except?.length && !except.includes(role);
}
