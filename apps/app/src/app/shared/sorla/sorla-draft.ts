/*
 * Converts what the administration enters about a Sorla into the messages that the backend
 * expects. A new Sorla becomes a complete record, with optional parts left out if they are
 * missing. An edit becomes a set of deltas built from the given changes. The two messages name
 * some fields differently, so a new field has to be considered in both converters.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { SchoolType } from '#domain/sorla/school-type.ts';
import type { SorlaStatus } from '#domain/sorla/sorla-status.ts';
import type { SorlaType } from '#domain/sorla/sorla-type.ts';
import type { SorlaInputSchema, SorlaRecordSchema } from '#generated/sorla_manager';
import { toDeltas } from '#wire/delta/to-deltas.ts';

/** The switches of all modules, which are always sent together. */
export type FeatureToggles = Readonly<Record<ModuleToggleKey, boolean>>;

/** The fields of a Sorla that the administration edits. */
interface SorlaDraft {
  readonly name: string;
  readonly placeId: string;
  readonly email: string;
  readonly phone: string;
  readonly websiteUrl: string;
  readonly sorlaType: SorlaType;
  readonly sorlaStatus: SorlaStatus;
  readonly schoolType: SchoolType;
  readonly adminEmail: string;
  readonly adminPhone: string;
  readonly startDate?: Date;
  readonly endDate?: Date;
  /** 0 means none. */
  readonly sorlaPartnerId?: number;
  readonly sorlaDistrictId?: number;
  readonly hubSpotId?: string;
  readonly featureToggles?: FeatureToggles;
}

/**
 * Takes the administrator's name in two parts, whereas `SorlaChanges` has a single
 * `adminFullName`.
 */
export interface NewSorla extends SorlaDraft {
  readonly adminFirstName: string;
  readonly adminLastName: string;
  readonly adminID?: string;
}

/** The fields to change. An empty text clears a field. */
export type SorlaChanges = Partial<SorlaDraft & { readonly adminFullName: string }>;

export function toSorlaRecord(sorla: NewSorla): MessageInitShape<typeof SorlaRecordSchema> {
  const { startDate, endDate, sorlaPartnerId, sorlaDistrictId, featureToggles } = sorla;
  // Spreading `undefined` or 0 adds no key, which makes the conditional parts below work: a
  // `sorlaPartnerId` of 7 gives `partner: { id: 7 }`, while 0 gives no `partner` at all. Missing
  // texts become empty ones instead.
  return {
    name: sorla.name,
    placeId: sorla.placeId,
    email: sorla.email,
    phoneNumber: sorla.phone,
    websiteUrl: sorla.websiteUrl,
    sorlaType: sorla.sorlaType,
    sorlaStatus: sorla.sorlaStatus,
    schoolType: sorla.schoolType,
    adminFirstName: sorla.adminFirstName,
    adminLastName: sorla.adminLastName,
    adminEmail: sorla.adminEmail,
    adminPhone: sorla.adminPhone,
    adminId: sorla.adminID ?? '',
    hubSpotId: sorla.hubSpotId ?? '',
    ...(startDate && { startDate: toDateTime(startDate) }),
    ...(endDate && { endDate: toDateTime(endDate) }),
    ...(sorlaPartnerId && { partner: { id: sorlaPartnerId } }),
    ...(sorlaDistrictId && { district: { id: sorlaDistrictId } }),
    ...(featureToggles && { featureToggle: featureToggles }),
  };
}

/**
 * Renames `phone` to the `phoneNumber` of the message, and keeps the switches out of the deltas
 * because they are sent as one whole. Without a changed phone, `toDeltas` receives `phoneNumber`
 * as `undefined`.
 */
export function toSorlaInput(changes: SorlaChanges): MessageInitShape<typeof SorlaInputSchema> {
  const { phone: phoneNumber, featureToggles, ...others } = changes;
  return { ...toDeltas({ ...others, phoneNumber }), ...(featureToggles && { featureToggles }) };
}
