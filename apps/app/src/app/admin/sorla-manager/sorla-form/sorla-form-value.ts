import { email, maxLength, pattern, required, schema, validate } from '@angular/forms/signals';
import { addYears, startOfToday } from 'date-fns';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { SchoolType } from '#domain/sorla/school-type.ts';
import { SorlaStatus } from '#domain/sorla/sorla-status.ts';
import { SorlaType } from '#domain/sorla/sorla-type.ts';
import { WEB_ADDRESS, WEB_ADDRESS_MAX_LENGTH } from '#domain/sorla-directory/web-address.ts';
import type { SorlaRecord } from '#generated/sorla_manager';
import type { NewSorla, SorlaChanges } from '#app/shared/sorla/sorla-draft.ts';
import { DEFAULT_MODULE_STATES } from '../modules/sorla-module-states-service.ts';
import { SorlaFormMessages as messages } from './sorla-form-messages.ts';

export type SorlaFormValue = ReturnType<typeof toSorlaFormValue>;

/** A new Sorla is active for a year from today. A stored one without dates shows today. */
export function toSorlaFormValue(record?: SorlaRecord) {
  const today = startOfToday();
  const endDate = record ? today : addYears(today, 1);
  return {
    name: record?.name ?? '',
    /** The asset ID of a new logo. */
    logo: '',
    placeId: record?.placeId ?? '',
    email: record?.email ?? '',
    phone: record?.phoneNumber ?? '',
    websiteUrl: record?.websiteUrl ?? '',
    sorlaType: (record?.sorlaType ?? SorlaType.SORLA) as SorlaType,
    sorlaStatus: (record?.sorlaStatus ?? SorlaStatus.TRIAL) as SorlaStatus,
    schoolType: (record?.schoolType ?? SchoolType.K12) as SchoolType,
    adminFullName: record?.adminFullName ?? '',
    adminFirstName: '',
    adminLastName: '',
    adminEmail: record?.adminEmail ?? '',
    adminPhone: record?.adminPhone ?? '',
    adminID: '',
    startDate: (record?.startDate ? fromDate(record.startDate) : today) as Date | null,
    endDate: (record?.endDate ? fromDate(record.endDate) : endDate) as Date | null,
    sorlaPartnerId: record?.partner?.id ?? null,
    sorlaDistrictId: record?.district?.id ?? null,
    featureToggles: DEFAULT_MODULE_STATES,
    hubSpotId: record?.hubSpotId ?? '',
  };
}

export const sorlaFormSchema = (isNew: boolean) =>
  schema<SorlaFormValue>(path => {
    required(path.name);
    pattern(path.name, /\S/);
    email(path.email);
    email(path.adminEmail);
    pattern(path.websiteUrl, WEB_ADDRESS, { message: messages.WEBSITE_INVALID });
    maxLength(path.websiteUrl, WEB_ADDRESS_MAX_LENGTH, { message: messages.WEBSITE_TOO_LONG });
    required(path.startDate);
    required(path.endDate);
    validate(path.endDate, ({ value, valueOf }) => {
      const [start, end] = [valueOf(path.startDate), value()];
      return start && end && end < start
        ? { kind: 'order', message: messages.END_BEFORE_START }
        : undefined;
    });
    if (!isNew) return;
    required(path.adminEmail);
    for (const name of [path.adminFirstName, path.adminLastName]) {
      required(name);
      maxLength(name, 70);
    }
  });

/** Converts the value of a valid form, in which the dates are set. */
export const toNewSorla = (value: SorlaFormValue): NewSorla => ({
  ...value,
  name: value.name.trim(),
  startDate: value.startDate!,
  endDate: value.endDate!,
  sorlaPartnerId: value.sorlaPartnerId ?? 0,
  sorlaDistrictId: value.sorlaDistrictId ?? 0,
});

/** Returns the fields that differ from the loaded ones. The logo is saved with a separate call. */
export function findSorlaChanges(initial: SorlaFormValue, value: SorlaFormValue): SorlaChanges {
  const before: Record<string, unknown> = { ...toNewSorla(initial) };
  return Object.fromEntries(
    Object.entries(toNewSorla(value)).filter(
      ([key, now]) => key !== 'logo' && !isDeepEqual(now, before[key]),
    ),
  );
}
