import { fromDate } from '#domain/date/proto-date-converters.ts';
import { SchoolType } from '#domain/sorla/school-type.ts';
import { SorlaStatus } from '#domain/sorla/sorla-status.ts';
import { SorlaType } from '#domain/sorla/sorla-type.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import type { ReadUserSorlaResponse, SorlaRecord } from '#generated/sorla_manager';

/** The data of a Sorla that its members can see. */
export type SorlaProfile = ReturnType<typeof toSorlaProfile> &
  Pick<ReadUserSorlaResponse, 'memberCount' | 'sorlaAddress'>;

export function toSorlaProfile(sorla: SorlaRecord) {
  return {
    name: sorla.name,
    placeId: sorla.placeId,
    phone: sorla.phoneNumber,
    email: sorla.email,
    websiteUrl: sorla.websiteUrl,
    logoUrl: sorla.imageUrl,
    links: sorla.links.map(plainMessage),
    adminFullName: sorla.adminFullName,
    adminEmail: sorla.adminEmail,
    adminPhone: sorla.adminPhone,
    sorlaStatus: memberOf(SorlaStatus, sorla.sorlaStatus),
    sorlaType: memberOf(SorlaType, sorla.sorlaType),
    schoolType: memberOf(SchoolType, sorla.schoolType),
    startDate: sorla.startDate && fromDate(sorla.startDate),
    endDate: sorla.endDate && fromDate(sorla.endDate),
  };
}

const memberOf = <T extends object>(enumeration: T, value: string) =>
  isEnumValue(enumeration, value) ? value : undefined;
