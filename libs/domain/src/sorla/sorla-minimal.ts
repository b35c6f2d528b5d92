import type { SorlaFeatureToggle, SorlaInfoMinimal, SorlaSetting } from '#generated/sorla';
import type { SorlaRecord } from '#generated/sorla_manager';
import type { SorlaSettings } from '../setting/sorla-settings.ts';
import { RosteringMethod, SisType } from '../sis/sis-type.ts';
import { isEnumValue, toEnumValue } from '../type/enum-value.ts';
import type { ModuleToggleKey } from './module-toggle-key.ts';
import { SorlaType } from './sorla-type.ts';

/** A Sorla as the whole application knows it. It is kept on the device, so it holds no credentials. */
export interface SorlaMinimal {
  readonly hash: string;
  readonly logo: string;
  readonly name: string;
  readonly sorlaType: SorlaType;
  readonly settings: SorlaSettings;
  readonly featureToggle?: Readonly<Record<ModuleToggleKey, boolean>>;
  /** Where the rosters come from. Systems without a type of their own send files. */
  readonly sisType?: SisType | typeof RosteringMethod.SFTP;
  readonly sisSettings?: { readonly updateExisting: boolean; readonly archiveMissing: boolean };
  readonly hubspotId?: string;
  readonly districtId?: number;
}

export function sorlaMinimalProtoToSorlaMinimal(sorla: SorlaInfoMinimal): SorlaMinimal {
  const { sisType, sisSettings, featureToggle, hubspotId, districtId } = sorla;
  return {
    hash: sorla.sorlaHash,
    logo: sorla.sorlaLogo,
    name: sorla.sorlaName,
    sorlaType: toSorlaType(sorla.sorlaType),
    settings: toSorlaSettings(sorla.settings),
    ...(featureToggle && { featureToggle }),
    ...(sisType && { sisType: isEnumValue(SisType, sisType) ? sisType : RosteringMethod.SFTP }),
    ...(sisSettings && {
      sisSettings: {
        updateExisting: sisSettings.updateExisting,
        archiveMissing: sisSettings.archiveMissing,
      },
    }),
    ...(hubspotId && { hubspotId }),
    ...(districtId && { districtId }),
  };
}

/**
 * Used when the open Sorla changes, with the answers of three calls. They don't contain the SIS
 * fields, so the caller merges the result into the record from the sign-in.
 */
export function sorlaProtoToSorlaMinimal(
  sorla: SorlaRecord,
  settings: readonly SorlaSetting[],
  featureToggle?: SorlaFeatureToggle,
): SorlaMinimal {
  return {
    hash: sorla.hash?.value ?? '',
    logo: sorla.imageUrl,
    name: sorla.name,
    sorlaType: toSorlaType(sorla.sorlaType),
    settings: toSorlaSettings(settings),
    ...(featureToggle && { featureToggle }),
    ...(sorla.hubSpotId && { hubspotId: sorla.hubSpotId }),
    ...(sorla.district && { districtId: sorla.district.id }),
  };
}

/** A backend may know more types. Their Sorlas are treated as schools. */
function toSorlaType(type: string): SorlaType {
  return toEnumValue(SorlaType, type, SorlaType.SORLA);
}

/** Settings arrive as JSON. One that can't be parsed is skipped, and the others still apply. */
export function toSorlaSettings(settings: readonly SorlaSetting[]): SorlaSettings {
  const values: Record<string, unknown> = {};
  for (const { keyName, value } of settings) {
    try {
      values[keyName] ??= JSON.parse(value);
    } catch {
      console.error(`The Sorla's setting ${keyName} can't be read`);
    }
  }
  return values;
}
