/*
 * Answers the requests about a Sorla's record, settings, modules and grades. The access table lets
 * callers in by permission; where the answer depends on the requested Sorla or setting, the call
 * itself checks further. Requests for other Sorlas go through sorlasOf, which limits them to those
 * in which the caller can work, and records pass through recordFor, which blanks the contract data
 * for most callers. Checks come before changes, so a refused request alters nothing.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import type { SorlaRecord } from '#generated/sorla_manager';
import { placeById } from '../hosted/find-places.ts';
import { admit, callerOf } from '../caller.ts';
import { keepersOfSetting } from './setting-keepers.ts';
import { platformService } from '../platform-service.ts';
import { mayWorkIn } from '../region.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { changeRecord, gradeOptions, settingsOf, sorlaRecord } from './sorla-record.ts';
import { sorlaSettings, switchModules } from './sorla-settings.ts';
import { userLists } from '../user-lists/user-lists.ts';

/**
 * Changing settings is open to everybody signed in at this stage, because the permission needed
 * depends on the keys in the request. The call checks them one by one.
 */
const access = {
  readSorlas: 'signed in',
  getSorlaSettings: 'signed in',
  getSorlaFeatureToggles: 'signed in',
  readUserSorla: 'signed in',
  readUserSorlaGrades: 'signed in',
  getUserSorlaAccountInfo: [Permission.SORLA_MANAGE],
  updateSorlaFeatureToggles: [Permission.SUPERADMIN],
  updateSorlaProfile: [Permission.SORLA_PROFILE_EDIT],
  updateUserSorlaSettings: 'signed in',
  updateUserSorlaFeatureToggles: [Permission.SORLA_ACCOUNT_MANAGE],
  resetUserLists: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

/** The modules that the school can switch on and off itself. The others depend on its contract. */
const OWN_MODULES: readonly string[] = [
  ModuleToggleKey.DM_ENABLED,
  ModuleToggleKey.PHOTO_GALLERY_ENABLED,
];

const ROLLOUT_SETTINGS: readonly string[] = [
  SorlaSettingKey.FEATURE_ROLLOUT_ENABLE_BETA,
  SorlaSettingKey.FEATURE_ROLLOUT_ENABLE_CUSTOMER_COUNCIL,
];

export const sorlaManager = platformService(SorlaManager, access, school => {
  const { schools } = school.region;
  // Judged by the caller's role in the school of the request, even when the call concerns another
  // Sorla.
  const isSuperAdmin = (person: Person) => hasPermission(school, person, Permission.SUPERADMIN);
  const countMembers = () => [...school.people.values()].filter(one => !one.isArchived).length;

  /** Returns the Sorlas in which the person can work. */
  const sorlasOf = (person: Person): School[] =>
    schools.filter(one => isSuperAdmin(person) || mayWorkIn(one, person.hash));

  // An unknown hash gets the same refusal as a Sorla to which the person doesn't belong.
  function sorlaOf(person: Person, sorlaHash: string): School {
    const sorla = sorlasOf(person).find(({ hash }) => hash === sorlaHash);
    return sorla ?? refuse('You are not a member of this Sorla');
  }

  /** Only those who manage a Sorla's account receive its customer number and contract dates. */
  function recordFor(caller: Person, sorla = school): SorlaRecord {
    // This is the stored record, so the fields are blanked in a copy below. Clearing them here
    // would erase them for everybody.
    const record = sorlaRecord(sorla);
    // Super administrators need not be members, or may be there as parents.
    const member = isSuperAdmin(caller) ? caller : sorla.people.get(caller.hash)!;
    return hasPermission(sorla, member, Permission.SORLA_ACCOUNT_MANAGE)
      ? record
      : { ...record, hubSpotId: '', startDate: undefined, endDate: undefined };
  }

  return {
    readSorlas({ hash: wanted }, context) {
      const caller = callerOf(context);
      // An empty list of hashes asks for every Sorla in which the caller can work. Hashes outside
      // that set are left out without an error.
      const chosen = sorlasOf(caller).filter(({ hash }) => !wanted.length || wanted.includes(hash));
      return { sorla: chosen.map(sorla => recordFor(caller, sorla)) };
    },

    readUserSorla: (_, context) => ({
      sorla: recordFor(callerOf(context)),
      memberCount: countMembers(),
      sorlaAddress: placeById(sorlaRecord(school).placeId)?.formattedAddress ?? '',
    }),

    getUserSorlaAccountInfo() {
      const { name, imageUrl, sorlaType, sorlaStatus } = sorlaRecord(school);
      const memberCount = countMembers();
      return {
        sorla: { hash: school.hash, name, imageUrl, sorlaType, sorlaStatus, memberCount },
        setting: settingsOf(school),
        featureToggle: sorlaSettings(school).featureToggle,
      };
    },

    updateSorlaProfile({ sorla }, context) {
      // Only super administrators can change the other fields of the record.
      const { name, placeId, phoneNumber, websiteUrl, email } = sorla!;
      changeRecord(school, { name, placeId, phoneNumber, websiteUrl, email });
      return { sorla: recordFor(callerOf(context)) };
    },

    getSorlaSettings: ({ sorlaHash }, context) => ({
      settings: settingsOf(sorlaOf(callerOf(context), sorlaHash)),
    }),

    updateUserSorlaSettings({ setting }, context) {
      const isRollout = setting.some(({ keyName }) => ROLLOUT_SETTINGS.includes(keyName));
      if (isRollout && !isSuperAdmin(callerOf(context))) refuse('You may not change the rollout');
      // Each key needs one of its own permissions: a key that starts with PASS_ is open to those
      // who manage the Sorla or its hall pass types. The loop finishes before the first value is
      // stored, so one forbidden key stops the whole request.
      for (const { keyName } of setting) admit(context, keepersOfSetting(keyName));
      const { settings } = sorlaSettings(school);
      for (const { keyName, value } of setting) {
        // Values travel as JSON text and are stored parsed: the text "true" becomes a boolean.
        // settingsOf does the reverse.
        Object.assign(settings, { [keyName]: JSON.parse(value) as unknown });
      }
      return { setting };
    },

    getSorlaFeatureToggles: ({ sorlaHash }, context) => ({
      featureToggle: sorlaSettings(sorlaOf(callerOf(context), sorlaHash)).featureToggle,
    }),

    updateSorlaFeatureToggles: ({ sorlaHash, featureToggle }, context) => ({
      featureToggle: switchModules(sorlaOf(callerOf(context), sorlaHash), featureToggle!),
    }),

    updateUserSorlaFeatureToggles({ featureToggle: wanted }, context) {
      const { featureToggle } = sorlaSettings(school);
      // The request carries the state of every module, not just the changed ones. So a module
      // outside OWN_MODULES may appear as long as it has its current value. The comparison has to
      // happen before switchModules stores the new state.
      const isAllowed = Object.values(ModuleToggleKey).every(
        module => OWN_MODULES.includes(module) || wanted![module] === featureToggle[module],
      );
      if (!isAllowed && !isSuperAdmin(callerOf(context))) refuse('You may not switch this module');
      return { featureToggle: switchModules(school, wanted!) };
    },

    resetUserLists() {
      // Empties the array itself, because assigning a new one would leave the stored lists in
      // place.
      userLists(school).length = 0;
      return {};
    },

    readUserSorlaGrades: () => ({ gradeOptions: [...gradeOptions(school)] }),
  };
});

/**
 * The return type never lets callers write it after ?? or in an if, and the compiler knows that
 * the code behind it isn't reached.
 */
function refuse(reason: string): never {
  throw new ConnectError(reason, Code.PermissionDenied);
}
